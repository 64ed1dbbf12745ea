/*
 * Plays the change from one rank to another; SetRankImage fills both sides and starts the
 * director, and closing the window calls effectEnd.
 */
namespace Skarn.Client;

/// <summary>The player's former rank turns into a new one.</summary>
public sealed class RankChangeAnimeWindow : Window
{
    public Image? lastRankImage, curRankImage;
    public Label? lastRankText, curRankText;
    public Button? CloseBtn;
    public Director? director;

    /// <summary>When the player has seen enough.</summary>
    public Action? effectEnd;

    protected override void OnInit() => CloseBtn?.onClick += Close;

    /// <summary>
    /// The new rank comes first, the former second. A level missing from the table gives no icon
    /// and an empty text.
    /// </summary>
    public void SetRankImage(int curRankLevel, int lastRankLevel)
    {
        lastRankImage?.sprite = RankDatabase.current.GetRankIcon(lastRankLevel);
        lastRankText?.text = RankDatabase.current.GetRankText(lastRankLevel);
        curRankImage?.sprite = RankDatabase.current.GetRankIcon(curRankLevel);
        curRankText?.text = RankDatabase.current.GetRankText(curRankLevel);
        director?.Play();
    }

    /// <summary>
    /// Runs however the window is closed, not only by its button.
    /// </summary>
    protected override void OnClose() => effectEnd?.Invoke();
}
