using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>One text that floats in the scene. It moves like the <see cref="FlowTextAnimation"/> of its node's name.</summary>
public sealed class FlowText : Component
{
    Label? m_richText;

    /// <summary>It sticks there.</summary>
    [JsonIgnore] public Node? bindPoint;

    /// <summary>Over which it began, if it is about one.</summary>
    [JsonIgnore] public Node? model;

    /// <summary>Seconds since it began.</summary>
    [JsonIgnore] public float time;

    public Label? richText => m_richText ??= Node.GetBelow<Label>(includeInactive: true);

    /// <summary>Without a text it says what its template says.</summary>
    public void Play(string text, Vector3 position)
    {
        time = 0;
        if (text != "") richText?.text = text;
        Node.Position = position;
    }
}
