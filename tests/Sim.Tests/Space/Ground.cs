namespace Skarn.Sim.Tests;

/// <summary>
/// Terrain drawn as text, seen from above: the lowest line and the left column begin at 0, a character is a cell of 100 units.
/// A digit is that many steps up, each as high as a walker can climb; a dot is 0; # is a wall too high for anyone.
/// </summary>
static class Ground
{
    public const int Step = 50;

    public static SimSceneInfo Draw(string picture)
    {
        var lines = picture.Split('\n').Reverse().ToArray();
        var heights = new int[lines[0].Length, lines.Length];
        for (var x = 0; x < lines[0].Length; x++)
        {
            for (var z = 0; z < lines.Length; z++) heights[x, z] = HeightOf(lines[z][x]);
        }
        return new(new()
        {
            Rows = lines[0].Length,
            Cols = lines.Length,
            CellSize = 100,
            GridHeights = heights,
            StepHeight = Step,
            MinHeight = 0,
            MaxHeight = 1000,
        });
    }

    static int HeightOf(char cell) => cell switch
    {
        '.' => 0,
        '#' => 2000,
        _ => (cell - '0') * Step,
    };
}
