using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A button that is pressed and pulled, for templates to bind. It follows the finger nearest to its centre. All places are window pixels.</summary>
public sealed partial class MoveButton : Component, IPointerDown, IPointerUp
{
    public enum PointState { Up, Down, ToDown, ToUp }

    Vector2 sourceSelfPos;
    bool inputBegin;
    PointState pointEvent;

    public Rect? center;
    public Rect? PosTheValue;

    /// <summary>A second knob that leaves the centre also inside the dead zone.</summary>
    public Rect? PosUnLimite;

    /// <summary>The two markers say the radii.</summary>
    public bool EdgeSet;
    public Rect? MinMove;
    public Rect? MaxMove;

    /// <summary>Radius of the dead zone, and the greatest one.</summary>
    public Vector2 DirRange = new(20, 50);

    /// <summary>The button jumps under the finger.</summary>
    public bool moveModeOn;

    /// <summary>Its x says how far the button stays from the window's edges.</summary>
    public Rect? Edge;
    public float MinOnScreem;

    /// <summary>Seconds between two looks at the fingers.</summary>
    public float spp = 0.1f;
    public EventList OnInputBegin = new();
    public EventList OnInputEnd = new();
    public EventList OnInputBeginAndDragEnable = new();
    public EventList OnInputEndAndDragEnable = new();

    public event Action? WhenInputBegin;

    /// <summary>With whether the input counts.</summary>
    public event Action<bool>? WhenInputEnd;
    public event Action? WhenInputUpdate;

    [JsonIgnore] public BoolAdvance allowDrag { get; } = new(true);
    [JsonIgnore] public BoolAdvance allowOutInputInfo { get; } = new(true);

    /// <summary>At most 1 long.</summary>
    public Vector2 buttonDir { get; private set; }

    /// <summary>Stays after the release.</summary>
    public Vector2 buttonDir_Delay { get; private set; }

    public Vector3 buttonDirInWorld => new(buttonDir.X, 0, buttonDir.Y);
    public Vector3 buttonDirInWorld_Delay => new(buttonDir_Delay.X, 0, buttonDir_Delay.Y);

    Vector2 Center => PlaceOf(center);

    public void SetSpp(float seconds) => spp = seconds;

    protected override void OnStarted()
    {
        sourceSelfPos = PlaceOf(Node.Get<Rect>());
        if (EdgeSet) DirRange = new(Vector2.Distance(Center, PlaceOf(MinMove)), Vector2.Distance(Center, PlaceOf(MaxMove)));
        if (Edge) MinOnScreem = PlaceOf(Edge).X;
        StartRoutine(Follow());
    }

    Steps Follow()
    {
        while (true)
        {
            // The player's fingers do not slow down with the game.
            var next = Environment.TickCount64 + (long)(spp * 1000);
            yield return Wait.Until(() => Environment.TickCount64 >= next);
            Step();
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        pointEvent = PointState.ToDown;
        Step();
        MoveTo(InputPosition());
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        pointEvent = PointState.ToUp;
        Step();
        MoveTo(sourceSelfPos);
    }

    void Step()
    {
        if (allowOutInputInfo) WhenInputUpdate?.Invoke();
        var middle = Center;
        var (knob, free) = (middle, middle);
        if (allowDrag && pointEvent is PointState.Down or PointState.ToDown) (knob, free) = Pull(middle);
        else buttonDir = Vector2.Zero;
        Put(PosTheValue, knob);
        Put(PosUnLimite, free);

        switch (pointEvent)
        {
            case PointState.Down:
                Begin();
                break;
            case PointState.ToDown when Begin():
                pointEvent = PointState.Down;
                break;
            case PointState.ToUp:
                pointEvent = PointState.Up;
                End();
                break;
        }
    }

    (Vector2 Knob, Vector2 Free) Pull(Vector2 middle)
    {
        var finger = InputPosition();
        var distance = Vector2.Distance(finger, middle);
        if (distance == 0)
        {
            buttonDir = Vector2.Zero;
            return (finger, finger);
        }
        var direction = (finger - middle) / distance;
        var free = distance > DirRange.Y ? middle + direction * DirRange.Y : finger;
        var knob = distance < DirRange.X ? middle : free;
        buttonDir = buttonDir_Delay = knob == middle ? Vector2.Zero : direction * Math.Clamp((distance - DirRange.X) / (DirRange.Y - DirRange.X), 0, 1);
        return (knob, free);
    }

    bool Begin()
    {
        if (!allowOutInputInfo || inputBegin) return false;
        inputBegin = true;
        OnInputBegin.Raise();
        if (allowDrag) OnInputBeginAndDragEnable.Raise();
        WhenInputBegin?.Invoke();
        return true;
    }

    void End()
    {
        OnInputEnd.Raise();
        if (allowDrag) OnInputEndAndDragEnable.Raise();
        WhenInputEnd?.Invoke(allowOutInputInfo && inputBegin);
        inputBegin = false;
    }

    /// <summary>Of the touch nearest to the centre, whichever pressed the button.</summary>
    Vector2 InputPosition()
    {
        var middle = Center;
        if (Input.Touches.Count > 0) return Input.Touches.MinBy(touch => Vector2.DistanceSquared(touch.Position, middle)).Position;
        return Input.MouseHeld ? Input.MousePosition : middle;
    }

    void MoveTo(Vector2 place)
    {
        if (!moveModeOn) return;
        var edge = new Vector2(MinOnScreem);
        Put(Node.Get<Rect>(), Vector2.Min(Vector2.Max(place, edge), new Vector2(Screen.Width, Screen.Height) - edge));
    }

    static Vector2 PlaceOf(Rect? element) => element?.ToScreen(Vector2.Zero) ?? Vector2.Zero;

    static void Put(Rect? element, Vector2 place)
    {
        if (element?.Node.GetAbove<Canvas>() is { } canvas && canvas.TryToWorld(place, out var world)) element.Node.Position = world;
    }
}
