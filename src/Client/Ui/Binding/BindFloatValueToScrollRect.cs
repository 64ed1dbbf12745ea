namespace Skarn.Client;

/// <summary>Scrolls the list beside it.</summary>
public sealed class BindFloatValueToScrollRect : KeyBinder
{
    public bool isHorizontal = true;

    protected override void Pull(IBindableDataProvider provider)
    {
        if (Get<ScrollView>() is { } view) CoroutineHandler.StartStaticCoroutine(Scroll(view, provider.GetFloat(key)));
    }

    /// <summary>A frame later: what was put into the list has its place by then.</summary>
    Steps Scroll(ScrollView view, float position)
    {
        yield return null;
        if (!view) yield break;
        if (isHorizontal) view.horizontalPosition = position;
        else view.verticalPosition = position;
    }
}
