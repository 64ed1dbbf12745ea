namespace Skarn.Client;

/// <summary>Hides its node as soon as the player presses anywhere but on the listed things.</summary>
public sealed class NotClickedClose : Component
{
    readonly HashSet<string> nameList = [];

    public List<Node> clickObjs = [];

    protected override void OnStarted()
    {
        foreach (var kept in clickObjs) nameList.Add(kept.Name);
    }

    protected override void OnFrame()
    {
        // The mouse is a touch, too.
        if (Input.Touches is not [{ Phase: TouchPhase.Began } press, ..]) return;
        if (!Pointer.HitAll(press.Position).Exists(hit => nameList.Contains(hit.Name))) Node.Active = false;
    }
}
