using System.Numerics;

namespace Skarn.Stage;

/// <summary>Walks with the keys or after the held mouse button, strikes with Space or the button of its panel.</summary>
sealed class Player : Fighter
{
    const float NearEnough = 40;

    public required Camera Camera { get; init; }
    public required Button StrikeButton { get; init; }

    protected override void OnStarted() => StrikeButton.onClick += Strike;

    protected override void OnFrame()
    {
        var way = new Vector3(Input.Horizontal, 0, Input.Vertical);
        if (Input.MouseHeld && way == Vector3.Zero && !Pointer.IsOverUi(Input.MousePosition))
        {
            way = OnGround(Input.MousePosition) - Node.Position;
            if (way.Length() < NearEnough) way = Vector3.Zero;
        }
        Walk(way);
        foreach (var stroke in Input.Typed)
            if (stroke.Key == Key.Space) Strike();
    }

    /// <summary>Where the ground lies under a point of the window.</summary>
    Vector3 OnGround(Vector2 point)
    {
        Vector3 near = Camera.ScreenToWorld(new(point, 0)), far = Camera.ScreenToWorld(new(point, 1000));
        return Vector3.Lerp(near, far, near.Y / (near.Y - far.Y));
    }
}
