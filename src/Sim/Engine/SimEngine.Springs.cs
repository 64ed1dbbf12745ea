namespace Skarn.Sim;

/// <summary>Area triggers: who comes into one and who leaves it.</summary>
sealed partial class SimEngine
{
    public override bool SetSpringer(ObjectID objId, bool value) => throw new NotImplementedException();

    public override bool SetBeSpring(ObjectID objId, bool value, int range = 0) => throw new NotImplementedException();

    void UpdateSpring() => throw new NotImplementedException();
}
