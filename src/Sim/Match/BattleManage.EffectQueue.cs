namespace Skarn.Sim;

public sealed partial class BattleManage
{
    /// <summary>Effects run in the order in which they were added; those that are added by running effects wait for the next frame.</summary>
    public sealed class EffectQueue
    {
        public void Add(EffectDefineSkill effect, EffectDefineSkill.ExecutePara para) => throw new NotImplementedException();
        public void Add(EffectDefineBuff effect, EffectDefineBuff.ExecutePara para) => throw new NotImplementedException();

        public void Execute() => throw new NotImplementedException();
    }
}
