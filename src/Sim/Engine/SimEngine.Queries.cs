namespace Skarn.Sim;

/// <summary>Which objects lie in an area.</summary>
sealed partial class SimEngine
{
    public override List<ObjectID>? GetRangeObject(ObjectID objId, int radius, int typeValue) => throw new NotImplementedException();

    public override List<ObjectID> GetRangeObjectByPoint(int x, int z, int radius, int typeValue) => throw new NotImplementedException();

    public override List<ObjectID>? GetRectangleObject(ObjectID objId, int angle, int dheight, int mindist, int maxdist, int width, int typeValue) =>
        throw new NotImplementedException();

    public override List<ObjectID>? GetSectorObject(ObjectID objId, int angle, int maxdist, int damageAngle, int typeValue) => throw new NotImplementedException();
}
