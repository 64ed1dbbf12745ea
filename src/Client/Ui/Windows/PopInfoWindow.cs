namespace Skarn.Client;

/// <summary>Toasts: <c>PopInfoWindow.ShowInfo(text)</c> shows a short notice that nobody has to close.</summary>
public sealed class PopInfoWindow : Window
{
    /// <summary>Nothing during a battle.</summary>
    public static void ShowInfo(string info)
    {
        if (WindowDatabase.gameState is GameState.InBattle or GameState.None) return;
        WindowDatabase.ShowWindow<PopInfoWindow>(window => window.Node.GetBelow<PopItemControl>()?.AddItem(info, Fill, Equals));
    }

    /// <summary>What the player must know also at the end of a battle, where there are no toasts.</summary>
    public static void Tell(string info)
    {
        if (WindowDatabase.gameState == GameState.InBattle) MessageBox.Show(null, TextManager.GetText("Tips"), info);
        else ShowInfo(info);
    }

    static bool Fill(Node control, object info)
    {
        if (control.GetBelow<Label>(includeInactive: true) is not { } label)
        {
            Logger.Error("PopInfoWindow no text control");
            return false;
        }
        label.text = (string)info;
        return true;
    }
}
