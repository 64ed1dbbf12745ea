using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>Sends a friend points, or collects those that he has sent.</summary>
public sealed class SocialityFriendShipButton : SocialityButton
{
    public enum FriendPointType { canGet, canSend, none, count }

    /// <summary>One for each type.</summary>
    public Sprite[] sprites = [];

    [JsonIgnore]
    public FriendPointType friendPointType
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Get<Image>()?.sprite = sprites[(int)value];
        }
    }
}
