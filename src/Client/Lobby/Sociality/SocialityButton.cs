namespace Skarn.Client;

/// <summary>Says what the button beside it does with the player of its row.</summary>
public class SocialityButton : Component
{
    public enum Type { invite, queryInfo, addBlackList, remove, give, whisper, report, friendship, acceptInvite, refuseInvite, other }

    public Type type;

    public Button button => Get<Button>()!;
}
