namespace Skarn.Client;

/// <summary>What a model's root can do with the model's summons.</summary>
public interface ISummonHandler
{
    /// <summary>Lets one appear near the model, unless it is there.</summary>
    void Create(string key, float range);

    void Command(string key, string command, Node? target);
    void Destroy(string key);

    /// <summary>Answers in the data where a summon is.</summary>
    void GetTransform(SummonTransformEventData eventData);
}

public sealed class SummonTransformEventData(string key)
{
    public readonly string key = key;

    /// <summary>The summon; the model itself when it has none of that key.</summary>
    public Node? transform;
}
