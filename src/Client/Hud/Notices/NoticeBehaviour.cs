namespace Skarn.Client;

/// <summary>One of the banners of a <see cref="NoticeWindow"/>.</summary>
public sealed class NoticeBehaviour : Component
{
    Director? m_Director;

    public string key = "";
    public Label? text;

    protected override void OnCreated()
    {
        m_Director = Get<Director>();
        if (!m_Director) return;
        m_Director.PlayOnActivation = false;
        m_Director.Stopped += _ => Close();
    }

    /// <summary>The content is the key of a text.</summary>
    public void Show(string content)
    {
        text?.text = TextManager.GetText(content);
        Node.Active = true;
        m_Director?.Play();
    }

    public void Close() => Node.Active = false;
}
