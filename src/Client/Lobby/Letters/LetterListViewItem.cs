/*
 * Shows one letter as a row, whose picture, colour and button follow from its gifts, type and
 * whether it was read. RefreshContent fills a new row and is called again when the letter changes.
 * The button sends out the row itself, so the listener finds the letter in it.
 */
using static Skarn.Client.NetLetterInfo;

namespace Skarn.Client;

/// <summary>A letter in the list, by its number as the key.</summary>
public sealed class LetterListViewItem : ListViewItem
{
    /// <summary>
    /// Places in appendixSprites, whose order must match.
    /// </summary>
    const int Unread = 0, Waits = 1, Done = 2;

    /// <summary>For letters that are unread, whose gifts wait, and with which all is done.</summary>
    public Sprite[] appendixSprites = [];
    public Image? headImage;
    public Label? titleText, appendixDescText, sendTimeText;
    public Button? getAppendixButton;
    public Label? getAppendixButtonTitle;
    public Color unreadColor = Color.White, readColor = new(0.75f, 0.75f, 0.75f);

    public event Action<LetterListViewItem>? onGetAppendixClick;

    public Letter letter { get; private set; } = null!;

    public override void Init() => getAppendixButton?.onClick += () => onGetAppendixClick?.Invoke(this);

    public void RefreshContent(Letter letter)
    {
        this.letter = letter;
        var state = letter.appendixState;
        titleText?.text = letter.showTitle;
        appendixDescText?.text = letter.showAppendixDesc;
        sendTimeText?.text = TimeUtility.ToLocalTime(letter.sendTime).ToString("yyyy-MM-dd HH:mm", System.Globalization.CultureInfo.InvariantCulture);
        // Waiting gifts outrank being unread: an unread letter gives 1 with gifts waiting and 0 if
        // it never had any. Once the gifts are taken it gives 2, read or not.
        var picture = state switch
        {
            AppendixState.Has => Waits,
            AppendixState.None when !letter.readed => Unread,
            _ => Done,
        };
        // With too few sprites the former picture stays.
        if (picture < appendixSprites.Length) headImage?.sprite = appendixSprites[picture];
        backgroundImage?.color = state == AppendixState.Has || !letter.readed ? unreadColor : readColor;

        // Stays in place after the taking, but disabled and with another text.
        getAppendixButton?.Node.Active = letter.type == LetterType.System && state != AppendixState.None;
        getAppendixButton?.interactable = state == AppendixState.Has;
        getAppendixButtonTitle?.text = TextManager.GetText(state == AppendixState.Has ? "getLetterAppendix" : "letterAppendixGetted");
    }
}
