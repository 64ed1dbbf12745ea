namespace Skarn.Client;

/// <summary>The ways out of the results. The server closes the room then, which leads back to the lobby.</summary>
static class ResultExit
{
    public static void Return(Window window) => Leave(window, NetBattleInfo.Instance.Return);

    public static void Again(Window window) => Leave(window, NetBattleInfo.Instance.Again);

    static void Leave(Window window, Action leave)
    {
        if (NetBattleInfo.Instance.battleRoomInfo != null) leave();
        else window.Close();
    }

    /// <summary>Teams go on together.</summary>
    public static void Name(Label? again)
    {
        if (NetBattleInfo.Instance.battleRoomInfo is { } room) again?.text = TextManager.GetText(room is { groups: > 1, groupPlayers: > 1 } ? "teamAgain" : "queueAgain");
    }
}
