namespace Skarn.Stage;

/// <summary>Connects the player's panel with the hero and the mixer.</summary>
sealed class Panel : Component
{
    public required StageScene Stage { get; init; }
    public required Player Player { get; init; }
    /// <summary>Over the hero's head.</summary>
    public required Node Tag { get; init; }

    protected override void OnCreated()
    {
        var window = Node.Find("window")!;
        Control<Button>("strike").onClick += Player.Strike;
        Control<Button>("open").onClick += () => Show(true);
        Control<Button>("Close").onClick += () => Show(false);
        void Show(bool shown)
        {
            window.Active = shown;
            Say(shown ? "open" : "close");
        }

        var name = Control<InputField>("called");
        name.onChanged += Call;
        Call(name.text);
        foreach (var row in window.GetAllBelow<Toggle>())
            row.onChanged += on => { if (on) Choose(row.Node.Name); };

        Connect("music", "MusicVolume");
        Connect("effects", "SFXVolume");
    }

    T Control<T>(string name) where T : class => Node.Find(name)!.Get<T>()!;

    void Connect(string slider, string parameter)
    {
        Control<Slider>(slider).onChanged += Set;
        Set(Control<Slider>(slider).value);
        void Set(float value) => Stage.Mixer.SetFloat(parameter, value > 0 ? -10 + 30 * value : -80);
    }

    void Call(string name) => Control<Label>("name").text = Tag.Find("name")!.Get<Label>()!.text = name;

    void Choose(string hero)
    {
        Say("click");
        Player.Node.GetBelow<ModelRenderer>()!.Model = Stage.Take<ModelAsset>($"models/heroes:{hero}");
        Control<Image>("portrait/Picture").sprite = Stage.Take<Sprite>($"models/heroes:{hero}-portrait");
    }

    void Say(string sound) => Get<SoundSource>()!.PlayOnce(Stage.Take<SoundClip>($"uiaudios/{sound}:{sound}"));
}
