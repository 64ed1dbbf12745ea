namespace Skarn.Client;

/// <summary>A window that is nothing but its timeline: it closes when that ends.</summary>
public abstract class TimelineWindow : Window
{
    public Director? director;

    protected override void OnInit()
    {
        if (!director) return;
        director!.PlayOnActivation = false;
        director.Stopped += _ => Close();
    }

    // The last step of opening: after it the window may close at once.
    protected override void OnPostShow()
    {
        if (director) director.Play();
        else Close();
    }
}
