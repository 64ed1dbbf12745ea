namespace Skarn.Client;

/// <summary>Points at the place where the hero is to go, as soon as it is out of sight.</summary>
public sealed class BindPlaceToUI : Component, IBindPlayerData
{
    PlayerController? m_Player;

    public IndicatorUI? indicator;

    public void BindPlayer(PlayerController player) => m_Player = player;

    protected override void OnFrame()
    {
        if (!indicator) return;
        var place = ObjectiveManager.current?.place;
        if (!m_Player || !place || TrainCamera.GetCamera() is not { } camera)
        {
            indicator.Visible = false;
            return;
        }
        var way = place.Position - m_Player.Node.Position;
        var point = camera.WorldToViewport(place.Position);
        indicator.OnUpdate(new(way.X, way.Z), point is { X: > 0 and < 1, Y: > 0 and < 1 });
    }
}
