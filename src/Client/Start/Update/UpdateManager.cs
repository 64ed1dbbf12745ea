namespace Skarn.Client;

/// <summary>Runs the start-up behind the update scene and shows there how far it is.</summary>
public sealed class UpdateManager : Component
{
    readonly UpdateData m_Data = new();

    protected override void OnCreated() => m_Data.BindDataToGameObject(Node);

    protected override void OnStarted() => CoroutineHandler.StartStaticCoroutine(m_Data.Run());
}
