namespace Skarn.Client;

/// <summary>
/// Asks in every scene whether to leave, for builds whose <see cref="GameManager"/> does not: load it once, and the back key shows it.
/// </summary>
[FindsControls]
public sealed class QuitPanel : Component
{
    bool m_IsShow;

    public Node panel = null!;
    public Button sureBtn = null!, cancelBtn = null!;

    static QuitPanel() => Application.Ended += static () => loaded = false;

    public static bool loaded { get; private set; }

    public static Steps LoadDatabase() => loaded ? ContentTables.Nothing() : ContentTables.Load<Template>("quitpanel", "QuitPanel", static template =>
    {
        if (template == null)
        {
            Logger.Error("读取 QuitPanel AB包失败！！ QuitPanel in Assetbundle quitpanel Failed!");
            return;
        }
        var node = template.Clone();
        node.Name = template.Name;
        node.KeepAcrossScenes();
        loaded = true;
        Logger.Debug("装载 QuitPanel");
    });

    protected override void OnCreated()
    {
        Show(false);
        sureBtn.onClick += () =>
        {
            Show(false);
            GameManager.Quit();
        };
        cancelBtn.onClick += () => Show(false);
    }

    protected override void OnFrame()
    {
        if (!m_IsShow && Input.BackPressed) Show(true);
    }

    void Show(bool shown) => panel.Active = m_IsShow = shown;
}
