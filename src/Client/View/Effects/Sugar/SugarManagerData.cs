namespace Skarn.Client;

/// <summary>The kinds of prop balls, by the names under which the simulation lays them out.</summary>
public sealed class SugarManagerData : DataAsset
{
    public SugarItem[] items = [];

    public sealed class SugarItem
    {
        public string key = "";

        /// <summary>Each of its particle systems shows a part of every ball.</summary>
        public Node? prefab;

        /// <summary>Seconds; longer than any ball lies there.</summary>
        public float lifeTime;

        /// <summary>At once.</summary>
        public int candyCount;
    }
}
