namespace Skarn.Client;

/// <summary>Banners for what happens on the map, each found by its key.</summary>
public sealed class NoticeWindow : Window
{
    public NoticeBehaviour[] notices = [];

    /// <summary>For keys without a banner of their own.</summary>
    public NoticeBehaviour? defaultNoticie;

    protected override void OnInit()
    {
        foreach (var notice in notices) notice.Close();
        defaultNoticie?.Close();
    }

    public NoticeBehaviour? GetNotice(string key) => Array.Find(notices, notice => notice.key == key) ?? defaultNoticie;

    public void ShowNotice(string key, string content) => GetNotice(key)?.Show(content);
}
