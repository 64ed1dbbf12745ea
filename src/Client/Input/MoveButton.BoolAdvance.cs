namespace Skarn.Client;

public sealed partial class MoveButton
{
    /// <summary>A switch that several owners can turn away from its source value, each under its own name, until they all have taken it back.</summary>
    public sealed class BoolAdvance(bool sourceValue)
    {
        readonly Dictionary<string, bool> values = [];

        public bool value => values.ContainsValue(!sourceValue) ? !sourceValue : sourceValue;

        public void SetValue(string name, bool value) => values[name] = value;

        public static implicit operator bool(BoolAdvance advance) => advance.value;
    }
}
