using System.Numerics;

namespace Skarn.Client;

/// <summary>Points at one piece of UI: everything else is dark and cannot be touched.</summary>
public sealed class TrainMaskWindow : Window
{
    Rect? m_TipRect;
    Vector2 m_TipOffset;

    public MaskImage? maskImage;
    public List<TipItem> tips = [];

    public static bool IsShown => WindowDatabase.GetWindow<TrainMaskWindow>() is { IsShow: true };

    /// <summary>It has nothing to point at: the player is about something else.</summary>
    public static bool IsResting => WindowDatabase.GetWindow<TrainMaskWindow>() is { IsShow: true, maskImage: { hasTarget: false } };

    public static bool CanShow(string targetKey) => RuntimeUIManager.GetUIComponent(targetKey);

    public static void ShowMask(string targetKey, string tipKey, Vector2 padding, Vector2 tipOffset)
    {
        if (RuntimeUIManager.GetUIComponent(targetKey) is { } target)
            WindowDatabase.ShowWindow<TrainMaskWindow>(window => window?.Refresh(target ? target.rectTransform : null, tipKey, padding, tipOffset));
    }

    public static void CloseMask() => WindowDatabase.CloseWindow<TrainMaskWindow>();

    protected override void OnInit() => HideTips();

    void HideTips()
    {
        foreach (var tip in tips) tip.tipRect?.Node.Active = false;
    }

    public void Refresh(Rect? target, string tipKey, Vector2 padding, Vector2 tipOffset)
    {
        if (!target)
        {
            Close();
            return;
        }
        HideTips();
        m_TipRect = tips.Find(tip => tip.key == tipKey)?.tipRect;
        m_TipOffset = tipOffset;
        maskImage?.SetTarget(target);
        maskImage?.SetPadding(padding);
        Show();
    }

    protected override void OnAfterFrame()
    {
        if (!maskImage || !m_TipRect) return;
        m_TipRect.Node.Active = maskImage.hasTarget && !maskImage.isAnimating;
        m_TipRect.anchoredPosition = maskImage.targetPosition + m_TipOffset;
    }
}

/// <summary>A text with what belongs to it, such as a hand. It is placed from the middle of the screen.</summary>
[Authored]
public sealed class TipItem
{
    public string key = "";
    public Rect? tipRect;
}
