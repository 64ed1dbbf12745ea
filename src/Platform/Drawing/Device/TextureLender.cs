namespace Skarn.Platform;

/// <summary>Textures to draw into for a moment. Those that nobody has borrowed for a while are given up.</summary>
public sealed class TextureLender
{
    const int PatientFrames = 60;

    readonly List<(Texture Texture, int Frame)> _free = [];

    public Texture Take(int width, int height)
    {
        width = Math.Max(1, width);
        height = Math.Max(1, height);
        for (var i = _free.Count - 1; i >= 0; i--)
        {
            if (_free[i].Texture is not { } texture || texture.Width != width || texture.Height != height) continue;
            _free.RemoveAt(i);
            return texture;
        }
        return new(width, height) { Name = "lent" };
    }

    public void Return(Texture texture) => _free.Add((texture, Time.Frame));

    internal void EndFrame()
    {
        for (var i = _free.Count - 1; i >= 0; i--)
            if (Time.Frame - _free[i].Frame > PatientFrames) _free.RemoveAt(i);
    }
}
