/*
 * Shows one player in the private chat's list with name, level, icon, state and unread lines.
 * RefreshContent fills the whole row and keeps the values, so that the chat window can find its
 * partner by srcUid; afterwards state and RefreshUnreadCount can be set on their own.
 */
using System.Text.Json.Serialization;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Somebody to talk with in private.</summary>
public sealed class ChatPlayerListItem : ListViewItem
{
    const int MostShown = 99;

    PlayerState stateIndex;

    public Label nameText = null!, levelText = null!, onlineStateText = null!, unreadCountText = null!;
    public Button? iconImage;
    public Image? picture, stateDot;
    public Node unreadImage = null!;
    /// <summary>By <see cref="PlayerState"/>, as the texts.</summary>
    public Color[] stateColor = [];
    /// <summary>
    /// Keys for TextManager, picked by the number of the state, so their order must follow
    /// PlayerState.
    /// </summary>
    public string[] stateTexts = ["Offline", "Online", "InTeam", "InQueue", "InBattle"];

    [JsonIgnore] public string srcUid { get; private set; } = "";
    [JsonIgnore] public string srcName { get; private set; } = "";
    [JsonIgnore] public int iconIndex { get; private set; }
    [JsonIgnore] public int level { get; private set; }

    [JsonIgnore]
    public PlayerState state
    {
        get => stateIndex;
        set
        {
            stateIndex = value;
            var index = (int)value;
            // A state beyond either array is still stored, but leaves the former text or dot
            // colour standing.
            if (index >= 0 && index < stateTexts.Length) onlineStateText.text = TextManager.GetText(stateTexts[index]);
            if (index >= 0 && index < stateColor.Length) stateDot?.color = stateColor[index];
        }
    }

    public void RefreshContent(string uid, string name, int icon, int newLevel, PlayerState newState)
    {
        (srcUid, srcName, iconIndex, level) = (uid, name, icon, newLevel);
        nameText.text = TextManager.WithoutTags(name);
        levelText.text = TextManager.GetText("PlayerLevel", newLevel);
        picture?.sprite = PlayerIconDatabase.GetIcon(icon);
        // Goes through the property, not the field, so that text and dot follow.
        state = newState;
    }

    public void RefreshUnreadCount(int count)
    {
        // 0 gives no text, 99 gives "99" and 100 gives "99+".
        unreadCountText.text = count < 1 ? "" : count > MostShown ? $"{MostShown}+" : $"{count}";
        unreadImage.Active = count > 0;
    }
}
