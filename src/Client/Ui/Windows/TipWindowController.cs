namespace Skarn.Client;

/// <summary>One kind of tooltip in the tooltip window.</summary>
public sealed class TipWindowController : Component
{
    public Label? m_titleText, m_contentText;
    public Image? m_icon;

    /// <summary>The style by which it is asked for.</summary>
    public string key = "";
    /// <summary>What is placed beside the thing; its pivot is its middle.</summary>
    public Rect window = null!;

    public bool Visible { set => Node.Active = value; }

    public string title { set => Set(m_titleText, value); }
    public string content { set => Set(m_contentText, value); }

    public Sprite? icon
    {
        set
        {
            if (!m_icon) return;
            m_icon.sprite = value;
            m_icon.Node.Active = value != null;
        }
    }

    static void Set(Label? label, string text)
    {
        if (label) label.text = UtilFunc.ClearColorStr(text) ?? "";
    }

    /// <summary>Makes the panel as high as its description.</summary>
    public SizeFitter? GetContentSizeFitter() => m_contentText?.Node.GetAbove<SizeFitter>();

    protected override void OnCreated()
    {
        // A tap on the panel closes it as well.
        foreach (var graphic in (Graphic?[])[m_titleText, m_contentText, m_icon]) graphic?.touchable = false;
    }
}
