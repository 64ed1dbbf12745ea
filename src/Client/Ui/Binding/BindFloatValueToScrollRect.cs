namespace Skarn.Client;

/// <summary>Scrolls the list beside it.</summary>
public sealed class BindFloatValueToScrollRect : KeyBinder
{
    public bool isHorizontal = true;

    protected override void Pull(IBindableDataProvider provider)
    {
        if (Get<ScrollView>() is { } view) CoroutineHandler.StartStaticCoroutine(Scroll(view, provider.GetFloat(key)));
    }

    /// <summary>A frame later: by then all is in the list that belongs there.</summary>
    Steps Scroll(ScrollView view, float position)
    {
        yield return null;
        if (!view) yield break;
        // A window that was loaded before is shown between two layouts.
        Layout.Run();
        if (isHorizontal) view.horizontalPosition = position;
        else view.verticalPosition = position;
    }
}
