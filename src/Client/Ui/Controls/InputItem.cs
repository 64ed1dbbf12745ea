namespace Skarn.Client;

/// <summary>Asks the player for a short text, such as a name. Its width is limited in places: an ideograph takes two.</summary>
public class InputItem : Window
{
    bool caninput = true;
    string desc = "";
    Animator? errorator;

    /// <summary>The player has confirmed an acceptable text: it is in <see cref="input"/>, and in <see cref="CurDesc"/> right after.</summary>
    public EventList OnCompleteInput = new();
    public Button ComPleteInput = null!;
    public InputField input = null!;
    /// <summary>Shown while the text is too wide.</summary>
    public Label? ErrorText;
    public bool AutoClose = true;
    /// <summary>It is a window of its own, not a part of one.</summary>
    public bool asWindow;
    public bool CanInputNull;
    public int LimiteLenght = 13;

    /// <summary>The text that was last confirmed or given.</summary>
    public string CurDesc
    {
        get => desc;
        set
        {
            desc = value;
            input.text = value;
        }
    }

    public bool CanInput
    {
        get => caninput;
        set
        {
            caninput = value;
            ErrorText?.Node.Active = !value;
            if (!value) errorator?.SetTrigger("Play");
        }
    }

    protected override void OnCreated()
    {
        if (asWindow) base.OnCreated();
        ComPleteInput.onClick += OnInputEnd;
        input.validator = _onValidateInput;
        errorator = ErrorText?.Get<Animator>();
    }

    protected override void OnClose() => input.text = "";

    /// <summary>For windows that do something with the text.</summary>
    protected virtual void onComplete(string text) { }

    public virtual void OnInputEnd()
    {
        CheckText();
        var text = input.text;
        if (!caninput || text == "" && !CanInputNull) return;
        OnCompleteInput.Raise();
        onComplete(text);
        CurDesc = text;
        if (AutoClose) Close();
    }

    public void CheckText() => CheckText(input.text);

    void CheckText(string text) => CanInput = LimiteLenght >= CalculatePlaces(text);

    /// <summary>Ideographs count two, letters of Latin languages one, all others nothing.</summary>
    public static int CalculatePlaces(string text) => text.Sum(static letter => letter switch
    {
        >= '\u4E00' and <= '\u9FA5' => 2,
        <= '\u00FF' => 1,
        _ => 0,
    });

    public void reFreshText()
    {
        input.label?.text = desc;
        if (desc != "") input.placeholder?.Active = false;
    }

    /// <summary>Refuses a letter once the text before it is too wide.</summary>
    public char _onValidateInput(string text, int index, char addedCharacter)
    {
        CheckText(text);
        return caninput ? addedCharacter : '\0';
    }
}
