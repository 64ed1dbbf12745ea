namespace Skarn.Client;

/// <summary>Asks the player whether he joins somebody's team. It goes by itself when the time is up.</summary>
public sealed class TeamInviteWindow : Window
{
    Routine? mCountDownCoroutine;

    public Button? closeButton, okButton, cancelButton;
    /// <summary>No more invitations.</summary>
    public Toggle refuseToggle = null!;
    public Label counterDownText = null!, battleInfoDesc = null!, inviterNameDesc = null!;
    public Image inviterIcon = null!;

    /// <summary>With the answer, and whether more invitations are refused.</summary>
    Action<DialogResult, bool>? OnResult;

    protected override void OnInit()
    {
        okButton?.onClick += () => Answer(DialogResult.Yes, refuses: false);
        cancelButton?.onClick += Cancel;
        closeButton?.onClick += Cancel;
    }

    /// <summary>Not with each invitation: one that comes while he decides would else undo what he has chosen.</summary>
    protected override void OnShow() => refuseToggle.isOn = false;

    /// <summary>A window that is open already takes the new invitation.</summary>
    public void ShowInvite(string battleType, string uid, string name, int icon, int level, int secondsLeft, Action<DialogResult, bool> onResult)
    {
        OnResult = onResult;
        Show();
        inviterIcon.sprite = PlayerIconDatabase.GetIcon(icon);
        inviterNameDesc.text = TextManager.GetText("TeamInvitePlayerInfo", TextManager.WithoutTags(name), TextManager.GetText(NetSociality.Instance.IsFriend(uid) ? "SocialityGroup0" : "SocialityGroup1"));
        battleInfoDesc.text = TextManager.GetText("TeamInviteBattleInfo", TextManager.GetText("BattleName" + battleType));
        if (secondsLeft < 1) return;
        mCountDownCoroutine?.Stop();
        mCountDownCoroutine = StartRoutine(CountDown(secondsLeft));
    }

    Steps CountDown(int seconds)
    {
        for (; seconds > 0; seconds--)
        {
            counterDownText.text = seconds + "s";
            yield return Wait.Seconds(1);
        }
        Cancel();
    }

    public override bool TakesBackKey => true;

    /// <summary>A question over it answers first.</summary>
    protected override void OnAfterFrame()
    {
        if (!Input.BackPressed || !HasBackKey) return;
        Input.UseBack();
        Cancel();
    }

    void Cancel()
    {
        if (refuseToggle.isOn) Answer(DialogResult.Ignore, refuses: true);
        else Answer(DialogResult.No, refuses: false);
    }

    /// <summary>The next invitation opens this window anew, so it closes first.</summary>
    void Answer(DialogResult result, bool refuses)
    {
        var answer = OnResult;
        OnResult = null;
        Close();
        answer?.Invoke(result, refuses);
    }
}
