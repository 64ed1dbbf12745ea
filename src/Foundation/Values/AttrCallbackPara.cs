namespace Skarn.Foundation;

/// <summary>What the handler of an attribute learns about a change.</summary>
public readonly record struct AttrCallbackPara(ObjectID objId, string attrName, VarData oldValue, VarData newValue);
