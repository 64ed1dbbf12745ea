namespace Skarn.Client;

/// <summary>Colours parts of the skill button on the same node while its skill is held.</summary>
public sealed class MoveButtonAttachEffect : Component
{
    public bool ChangeColorByInput;
    public Rect?[] ColorTargets = [];
    public Color ColorNormal = Color.White;
    public Color ColorInput = new(0, 0, 0, 1);

    protected override void OnStarted()
    {
        if (!ChangeColorByInput) return;
        Paint(ColorNormal);
        if (Get<SkillButton>() is not { } skillButton) return;
        skillButton.onInputBegin += () => Paint(ColorInput);
        skillButton.onInputEnd += _ => Paint(ColorNormal);
    }

    void Paint(Color color)
    {
        foreach (var target in ColorTargets)
            foreach (var image in target?.Node.GetAllBelow<Image>() ?? []) image.color = color;
    }
}
