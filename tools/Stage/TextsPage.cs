using Skarn.Client;

namespace Skarn.Stage;

/// <summary>Masked words, the clipboard's pop-up, numbers that are stepped, and links in a text.</summary>
sealed class TextsPage : Component
{
    protected override void OnCreated() => StartRoutine(Show());

    Steps Show()
    {
        yield return CoroutineHandler.StartStaticCoroutine(AssetBundleManager.Initialize());
        yield return CoroutineHandler.StartStaticCoroutine(TextManager.LoadDatabase());
        var window = Node.Find("Window")!;
        window.Active = true;
        window.Find("Content/Message")!.Get<InputField>()!.onChanged += text => Write("Masked", TextManager.Filter(text, '*'));
        var chat = window.Find("Content/Chat")!.Get<RichTextEventHandler>()!;
        chat.onClicked += () => Write("Touched", "The text");
        chat.onLinkSelection += link => Write("Touched", $"{link.Index}, {link.Id}: {link.Text}");

        void Write(string label, string text) => window.Find($"Content/{label}")!.Get<Label>()!.text = text;
    }
}
