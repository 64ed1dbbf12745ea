namespace Skarn.Client;

// Stand-ins until the branches that own these classes are merged. Delete this file then.

public interface IDescribable
{
    string GetTitle();
    Sprite? GetIcon();
    string GetDescription();
}

public static class TextManager
{
    public static string GetText(string? key, params object?[] values) => key ?? "";
    public static Steps LoadDatabase() { yield break; }
}

public abstract class Window : Component
{
    protected virtual void OnInit() { }
    protected virtual void OnShow() { }
    protected virtual void OnClose() { }
    public void Close() { }
}

public static class WindowDatabase
{
    public static void ShowScreen<T>() where T : Window { }
}

public enum DialogResult { None, OK, Cancel, Abort, Retry, Ignore, Yes, No }
public enum MessageBoxButtons { OK, OKCancel, AbortRetryIgnore, YesNoCancel, YesNo, RetryCancel }

public sealed class MessageBox : Window
{
    public static MessageBox? Show(Action<DialogResult>? onFinished, string title, string message, MessageBoxButtons buttons = MessageBoxButtons.OK) => null;
    public static Steps LoadDatabase() { yield break; }
}

public static class WaitingBox { public static Steps LoadDatabase() { yield break; } }
public static class TouchEffectPanel { public static Steps LoadDatabase() { yield break; } }
public static class RichTextAssetManager { public static Steps LoadDatabase() { yield break; } }
public static class TextDatabase { public static Steps LoadDatabase() { yield break; } }
public static class AudioMixerManager { public static Steps LoadDatabase() { yield break; } }
public static class IllegalWordDetection { public static bool IllegalWordsExistJudgement(string? text) => false; }

public class BindableDataProvider
{
    public virtual string GetString(string key) => "";
    public virtual int GetInt(string key) => 0;
    public void SetChanged(string key) { }
}

public static class BindableDataExtension
{
    public static void BindDataToGameObject(BindableDataProvider provider, Node target) { }
}

public sealed class BindStringValueToText : Component { public string key = ""; }
public sealed class BindIntValueToSlider : Component { public string minKey = "", valueKey = "", maxKey = ""; }
