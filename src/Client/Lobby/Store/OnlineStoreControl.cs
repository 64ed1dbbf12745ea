/*
 * Shows a mark while the store has a free item to take. The component queries the store once when
 * created, binds its data to its node, and then has the mark read again every five seconds while
 * the routine runs.
 */
namespace Skarn.Client;

/// <summary>On the way into the store: tells when something is free there.</summary>
public sealed class OnlineStoreControl : Component
{
    readonly OnlineStoreControlData m_Data = new();

    protected override void OnCreated()
    {
        m_Data.Query();
        m_Data.BindDataToGameObject(Node);
    }

    protected override void OnEnabled() => StartRoutine(RefreshMark());

    Steps RefreshMark()
    {
        while (true)
        {
            m_Data.SetChanged("HasNewMark");
            yield return Wait.Seconds(5);
        }
    }
}

public sealed class OnlineStoreControlData : BindableDataProvider
{
    /// <summary>
    /// The mark is announced as changed when the answer arrives, without waiting for the next round
    /// of the routine.
    /// </summary>
    public void Query() => NetOnlineStore.Instance.QueryStoreInfo(_ => SetChanged("HasNewMark"));

    public override bool GetBool(string key) => key == "HasNewMark" && NetOnlineStore.Instance.QueryHasAnyFreeItemCanTake();
}
