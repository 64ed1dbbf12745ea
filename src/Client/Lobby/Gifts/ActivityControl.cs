/*
 * Has the bindings of its node read the mark again at once and then every five seconds, because
 * gifts for online time fall due without any change to the player that could be watched.
 */
namespace Skarn.Client;

/// <summary>On the way to the gifts: tells when one waits.</summary>
public sealed class ActivityControl : Component
{
    readonly ActivityControlData m_Data = new();

    protected override void OnCreated() => m_Data.BindDataToGameObject(Node);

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

public sealed class ActivityControlData : BindableDataProvider
{
    /// <summary>
    /// Worked out anew at each reading; nothing is stored.
    /// </summary>
    public override bool GetBool(string key) => key == "HasNewMark" && ActivityUtility.QueryHasNewmark();
}
