namespace Skarn.Platform;

/// <summary>One direction of a sprite with borders: where its three parts begin and end, in the rectangle and in the texture.</summary>
readonly struct SliceAxis
{
    readonly float _from, _near, _far, _to, _uvFrom, _uvNear, _uvFar, _uvTo, _cut;

    // The size is the sprite's own length; near and far are its borders at both ends.
    public SliceAxis(float from, float to, float uvFrom, float uvTo, float size, float near, float far, float scale)
    {
        (_from, _to, _uvFrom, _uvTo) = (from, to, uvFrom, uvTo);
        (_uvNear, _uvFar) = (float.Lerp(uvFrom, uvTo, near / size), float.Lerp(uvTo, uvFrom, far / size));

        var length = MathF.Abs(to - from);
        // Borders that do not fit share the room.
        var fit = scale * MathF.Min(1, length / MathF.Max((near + far) * scale, 0.001f));
        var direction = MathF.Sign(to - from);
        (_near, _far) = (from + direction * near * fit, to - direction * far * fit);

        // A short middle shows its own middle part: pressed together it would be sampled more coarsely than the corners.
        var (shown, middle) = (length - (near + far) * fit, (size - near - far) * scale);
        if (shown < middle) _cut = (1 - shown / middle) / 2 * (_uvFar - _uvNear);
    }

    public (float From, float To, float UvFrom, float UvTo) this[int part] => part switch
    {
        0 => (_from, _near, _uvFrom, _uvNear),
        1 => (_near, _far, _uvNear + _cut, _uvFar - _cut),
        _ => (_far, _to, _uvFar, _uvTo),
    };

    public float ToUv(float place)
    {
        for (var i = 0; i < 3; i++)
        {
            var (from, to, uvFrom, uvTo) = this[i];
            if (to != from && (place - from) / (to - from) is >= 0 and <= 1 and var way) return float.Lerp(uvFrom, uvTo, way);
        }
        return _uvTo;
    }
}
