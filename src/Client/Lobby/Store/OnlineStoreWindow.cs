using static Skarn.Client.NetOnlineStore;

namespace Skarn.Client;

/// <summary>Where players buy heroes, skins and supplies.</summary>
public sealed class OnlineStoreWindow : Window
{
    readonly OnlineStoreWindowData m_Data = new();

    /// <summary>Opens the store where gold is sold.</summary>
    public static void ShowGoldItem() => ShowPage(CategoryType.Resource);

    /// <summary>Opens the store where gems are sold.</summary>
    public static void ShowNobindItem() => ShowPage(CategoryType.Resource);

    public static void ShowSkins() => ShowPage(CategoryType.Skin);

    static void ShowPage(CategoryType category)
    {
        OnlineStoreWindowData.SetShowCategory(category);
        // The store itself shows balances with the same buttons.
        if (WindowDatabase.GetWindow<OnlineStoreWindow>() is { IsShow: true } open) open.m_Data.Refresh();
        else WindowDatabase.ShowScreen<OnlineStoreWindow>();
    }

    protected override void OnInit() => m_Data.BindDataToGameObject(Node);

    protected override void OnShow() => m_Data.OnShow();

    protected override void OnClose() => m_Data.OnClose();

    protected override void OnFixedStep() => m_Data.Update();
}
