using System.Numerics;

namespace Skarn.Stage;

/// <summary>Walks with the keys or after the mouse button that is held on the ground, strikes with Space.</summary>
sealed class Player : Fighter
{
    const float NearEnough = 40;

    bool _followsMouse;

    public required Camera Camera { get; init; }

    protected override void OnFrame()
    {
        var way = new Vector3(Input.Horizontal, 0, Input.Vertical);
        if (Input.MousePressed) _followsMouse = !Pointer.IsOverUi(Input.MousePosition);
        if (Input.MouseHeld && _followsMouse && way == Vector3.Zero)
        {
            way = OnGround(Input.MousePosition) - Node.Position;
            if (way.Length() < NearEnough) way = Vector3.Zero;
        }
        Walk(way);
        if (InputField.focused is null && Input.Typed.Any(static stroke => stroke.Key == Key.Space)) Strike();
    }

    /// <summary>Where the ground lies under a point of the window.</summary>
    Vector3 OnGround(Vector2 point)
    {
        Vector3 near = Camera.ScreenToWorld(new(point, 0)), far = Camera.ScreenToWorld(new(point, 1000));
        return Vector3.Lerp(near, far, near.Y / (near.Y - far.Y));
    }
}
