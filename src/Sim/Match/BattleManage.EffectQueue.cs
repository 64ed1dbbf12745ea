namespace Skarn.Sim;

public sealed partial class BattleManage
{
    /// <summary>Effects run in the order in which they were added; those that are added by running effects wait for the next frame.</summary>
    public sealed class EffectQueue
    {
        List<Action> front = [];
        List<Action> back = [];

        public void Add(EffectDefineSkill effect, EffectDefineSkill.ExecutePara para) => front.Add(() => effect.Excute(para));

        public void Add(EffectDefineBuff effect, EffectDefineBuff.ExecutePara para)
        {
            // The event takes its values back as soon as the effect is queued.
            var data = para.data?.Clone();
            front.Add(() =>
            {
                effect.Execute(para with { data = data });
                data?.Release();
            });
        }

        public void Execute()
        {
            if (front.Count == 0) return;
            (front, back) = (back, front);
            foreach (var effect in back) Guard(effect);
            back.Clear();
        }
    }
}
