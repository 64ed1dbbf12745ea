namespace Skarn.Client;

/// <summary>What goes on in the lobby beside its windows.</summary>
public sealed class LobbyWorld : World
{
    protected override void OnCreated()
    {
        base.OnCreated();
        CoroutineHandler.StartStaticCoroutine(QuestionnaireDatabase.LoadDatabase());
        AddSystem<QuestionnaireManager>();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        QuestionnaireDatabase.Release();
    }
}
