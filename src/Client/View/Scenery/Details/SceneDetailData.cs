using System.Numerics;

namespace Skarn.Client;

/// <summary>Small things that stand about in a scene, cell by cell. Maps list them, see <c>content/maps/README.md</c>.</summary>
public sealed class SceneDetailData : DataAsset
{
    public VisualCountData[] visualCounts = [];

    /// <summary>Of a cell, in world units.</summary>
    public Vector2 gridSize = new(1000);

    /// <summary>So many cells are shown on each side of the viewer's own.</summary>
    public Int2 viewGridCount = new(2, 2);

    /// <summary>Who moves less than this changes nothing.</summary>
    public float thresholdDist = 100;
    public Grid[] grids = [];

    /// <summary>A template and how many of it are made ahead.</summary>
    public sealed class VisualCountData
    {
        public string key = "";
        public Node? prefab;
        public int count;
    }

    public sealed class Grid
    {
        public Int2 index;
        public Detail[] details = [];
        public bool empty;

        /// <summary>Something in it can be touched.</summary>
        public bool canInteract;
    }

    public sealed class Detail
    {
        public Vector3 pos;

        /// <summary>Degrees.</summary>
        public Vector3 angle;
        public Vector3 scale = Vector3.One;
        public string key = "";

        /// <summary>Whoever comes this near touches it; 0 for nobody.</summary>
        public float radius;
    }

    public void OnAdd()
    {
        foreach (var visual in visualCounts) ObjectPoolDatabase.Add(visual.key, visual.prefab);
    }

    public Int2 GetGridIndexFromPos(Vector3 position) =>
        new((int)((position.X + gridSize.X / 2) / gridSize.X), (int)((position.Z + gridSize.Y / 2) / gridSize.Y));

    public bool CheckInSize(Int2 center, Int2 target) => Reaches(center, target, 0);

    /// <summary>One cell further: else cells would come and go while somebody walks along their border.</summary>
    public bool CheckOutSize(Int2 center, Int2 target) => !Reaches(center, target, 1);

    bool Reaches(Int2 center, Int2 target, int more) =>
        Math.Abs(target.x - center.x) <= viewGridCount.x + more && Math.Abs(target.y - center.y) <= viewGridCount.y + more;
}
