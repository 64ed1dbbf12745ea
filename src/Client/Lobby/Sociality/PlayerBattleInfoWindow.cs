/*
 * Show opens the window, and UpdateContent puts the uid under attention and draws what is known of
 * him at once, which may be nothing. When news of that uid comes, OnInfoChanged runs UpdateContent
 * again and fills the gaps. Closing drops the subscription and the attention for the current uid.
 */
namespace Skarn.Client;

/// <summary>Who another player is to everybody. The server watches him as long as the window is open.</summary>
public sealed class PlayerBattleInfoWindow : Window
{
    string srcUid = "";

    public Label nameText = null!, levelText = null!, signatureText = null!;
    public Image iconImage = null!;
    /// <summary>What the signature stands on.</summary>
    public Node words = null!;

    public static void Show(string uid) => WindowDatabase.ShowWindow<PlayerBattleInfoWindow>(window => window.UpdateContent(uid));

    protected override void OnShow() => NetAttentionPlayerInfo.Instance.onItemChanged += OnInfoChanged;

    protected override void OnClose()
    {
        if (NetAttentionPlayerInfo.Instance is not { } attention) return;
        attention.onItemChanged -= OnInfoChanged;
        // Still empty if no player was ever set, and then there is no attention to remove.
        if (srcUid != "") attention.RemoveAttention([srcUid]);
    }

    public override bool TakesBackKey => true;

    protected override void OnAfterFrame()
    {
        if (!Input.BackPressed || !HasBackKey) return;
        Input.UseBack();
        Close();
    }

    public void UpdateContent(string uid)
    {
        srcUid = uid;
        NetAttentionPlayerInfo.Instance.AddAttention(uid);
        var info = NetAttentionPlayerInfo.Instance.GetPlayerInfo(uid);
        nameText.text = TextManager.WithoutTags(info?.name ?? "");
        levelText.text = $"{info?.level}";
        // Without info the level is an empty text, so what holds the label is hidden too. The icon
        // just stays as it was.
        levelText.Node.Parent!.Active = info != null;
        signatureText.text = TextManager.WithoutTags(info?.signature ?? "");
        words.Active = signatureText.text != "";
        if (info != null) iconImage.sprite = PlayerIconDatabase.GetIcon(info.icon);
    }

    void OnInfoChanged(NetAttentionPlayerInfo.Item info)
    {
        if (info.uid == srcUid) UpdateContent(srcUid);
    }
}
