using System.Numerics;

namespace Skarn.Client;

/// <summary>Plays the pictures of a sheet on the raw image beside it, row by row from the top.</summary>
public sealed class RawImagePlayer : Component
{
    RawImage? m_RawImage;
    double m_CurTime;

    /// <summary>Rows and columns of the sheet.</summary>
    public Vector2 size = new(4);
    /// <summary>Seconds for all pictures.</summary>
    public float length = 3;
    public bool loop = true;
    public bool playAwake = true;

    /// <summary>At the end of a play that is not repeated.</summary>
    public event Action<RawImagePlayer>? Stopped;

    public bool isPlaying { get; private set; }
    public Rect rectTransform => Node.GetOrAdd<Rect>();

    protected override void OnCreated()
    {
        m_RawImage = Get<RawImage>();
        m_RawImage?.touchable = false;
        m_RawImage?.Enabled = false;
        if (playAwake) Play();
    }

    public void Play()
    {
        if (m_RawImage == null) return;
        m_RawImage.Enabled = isPlaying = true;
        m_CurTime = 0;
        ShowFrame(m_RawImage);
    }

    protected override void OnFrame()
    {
        if (!isPlaying || !m_RawImage) return;
        ShowFrame(m_RawImage);
        m_CurTime += Time.Delta;
        if (m_CurTime <= length) return;
        if (loop)
        {
            m_CurTime -= length;
            return;
        }
        m_CurTime = length;
        isPlaying = m_RawImage.Enabled = false;
        Stopped?.Invoke(this);
    }

    void ShowFrame(RawImage image)
    {
        var (rows, columns) = ((int)size.X, (int)size.Y);
        var frame = (int)(Math.Clamp(m_CurTime / length, 0, 1) * (rows * columns - 1));
        var (row, column) = Math.DivRem(frame, columns);
        image.uvRect = new((float)column / columns, (float)(rows - row - 1) / rows, 1f / columns, 1f / rows);
    }
}
