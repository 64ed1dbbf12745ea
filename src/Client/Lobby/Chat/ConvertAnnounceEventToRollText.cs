using Skarn.Net;

namespace Skarn.Client;

/// <summary>Lets what the server announces pass over the bar beside it.</summary>
public sealed class ConvertAnnounceEventToRollText : Component
{
    RollText? rollText;

    public AnnounceRollTextItem[] itemList = [];

    /// <summary>How one kind of announcement is shown.</summary>
    [Authored]
    public sealed class AnnounceRollTextItem
    {
        public NetClient.InfoType type;
        /// <summary>The highest goes first.</summary>
        public int typePriority;
        /// <summary>Stands before the text.</summary>
        public string typeString = "";
    }

    protected override void OnCreated() => rollText = Get<RollText>();
    protected override void OnEnabled() => AnnounceEvent.onRaise += AnnounceEventOnRaise;
    protected override void OnDisabled() => AnnounceEvent.onRaise -= AnnounceEventOnRaise;

    void AnnounceEventOnRaise(NetClient.InfoType type, string text, int count)
    {
        var kind = Array.Find(itemList, item => item.type == type);
        rollText?.AddItem(kind?.typePriority ?? 0, kind?.typeString + text, count);
    }
}
