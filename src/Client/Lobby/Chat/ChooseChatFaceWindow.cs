/*
 * Clones one button for each face in OnInit, raises onIconSelected with the face's number on a
 * click and then closes; OnShut destroys the clones.
 */
namespace Skarn.Client;

/// <summary>The faces that can be sent. The place of a picture is the number of its face.</summary>
public sealed class ChooseChatFaceWindow : Window
{
    readonly List<FaceButtonItem> faceButtonItems = [];

    public Node faceGridGroup = null!;
    /// <summary>Is copied for each face.</summary>
    public Button faceButton = null!;
    public SpriteSheet faceSprites = null!;
    public EventList<int> onIconSelected = new();

    sealed record FaceButtonItem(Button faceButton, int index);

    protected override void OnInit()
    {
        // Ends at the first index whose picture the sheet lacks: with 0, 1 and 3 present, only 0
        // and 1 would get buttons.
        for (var index = 0; faceSprites.Has(ChatFace.LineOf(index)); index++) AddFace(index);
        faceButton.Node.Active = false;
    }

    void AddFace(int index)
    {
        var button = faceButton.Node.Clone(faceGridGroup).Get<Button>()!;
        button.Node.Get<Image>()!.sprite = faceSprites.sprites[index];
        // OnInit switches the template off at its end, so a copy taken after that would start
        // hidden.
        button.Node.Active = true;
        button.onClick += () =>
        {
            onIconSelected.Raise(index);
            Close();
        };
        faceButtonItems.Add(new(button, index));
    }

    protected override void OnShut()
    {
        foreach (var item in faceButtonItems) item.faceButton.Node.Destroy();
        faceButtonItems.Clear();
    }
}
