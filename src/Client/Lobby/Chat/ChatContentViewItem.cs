using Skarn.Net;

namespace Skarn.Client;

/// <summary>A line of the chat: who wrote it, and his words in a bubble that fits them. What the game itself says has no writer.</summary>
public sealed class ChatContentViewItem : ListViewItem
{
    /// <summary>A face needs no room for the ends of letters.</summary>
    const float FaceStep = 1.15f;

    float m_textSize, m_lineStep;

    public Button? icon;
    public Image? picture;
    public Label? level, Name;
    public Label content = null!;
    public LayoutElement? contentLimits;
    public Image? chatBackImage;
    /// <summary>What grows with the text.</summary>
    public Rect textRoot = null!;
    /// <summary>Of the row, beside the text.</summary>
    public float blankWidth;
    /// <summary>Of the row, below the text.</summary>
    public float hightOffset = 30;
    /// <summary>Of the letters that a lone face stands for.</summary>
    public float faceSize = 56;
    public Color systemContentTitleColor = Color.Black, systemContentColor = Color.Black;
    public EventList onIconClick = new();

    public override void Init()
    {
        icon?.onClick += onIconClick.Raise;
        (m_textSize, m_lineStep) = (content.size, content.lineStep);
    }

    public void SetContent(NetChatInfo.Item item, float width, float minimumHeight)
    {
        minHeight = minimumHeight;
        picture?.sprite = PlayerIconDatabase.GetIcon(item.srcIconIndex);
        level?.text = TextManager.GetText("PlayerLevel", item.srcLevel);
        Name?.text = TextManager.WithoutTags(item.srcName);

        // It stands alone anyway.
        var face = item.content.Replace("<br>", "").Trim();
        var isFace = item.content.StartsWith("<br>", StringComparison.Ordinal) && content.sprites?.Has(face["<sprite name=".Length..^1]) == true;
        (content.size, content.lineStep) = isFace ? (faceSize, FaceStep) : (m_textSize, m_lineStep);
        if (item.chatType == NetClient.ChatType.count)
        {
            // Its own, as an announcement may use colours and end them.
            content.color = systemContentColor;
            content.text = $"<color=#{TextManager.ConvertColorToText(systemContentTitleColor)}>[{TextManager.GetText("systemMessage")}]</color> {item.content}";
        }
        else
        {
            content.text = isFace ? face : ChatFace.ToPictures(item.content, content.sprites);
        }
        chatBackImage?.Enabled = !item.content.Contains("sprite name=");

        var row = Node.GetOrAdd<Rect>();
        row.width = width;
        contentLimits?.width = Math.Min(content.PreferredWidth, width - blankWidth);
        Layout.Refresh(textRoot);
        row.height = GetHeight();
    }

    public override float GetHeight() => Math.Max(minHeight, textRoot.top + textRoot.height + hightOffset);
}
