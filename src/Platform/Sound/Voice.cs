namespace Skarn.Platform;

/// <summary>One playing of a clip. The game says how loud each ear hears it; the thread that mixes moves it on.</summary>
sealed class Voice(SoundClip clip, float delay)
{
    /// <summary>Volumes follow in some milliseconds: a leap would click.</summary>
    const float Glide = 0.01f;
    const float Inaudible = 0.0001f;

    int _delay = (int)(delay * SoundClip.Rate);
    int _position;
    float _left = -1, _right;
    volatile bool _stopped, _ended;

    public float Left { get; set; }
    public float Right { get; set; }
    public bool Loop { get; set; }
    public bool Ended => _ended;

    /// <summary>Fades out quickly, then ends.</summary>
    public void Stop() => _stopped = true;

    /// <summary>Adds the next samples to what the others have said, left and right in turn.</summary>
    public void AddTo(Span<float> stereo)
    {
        var delayed = Math.Min(_delay, stereo.Length / 2);
        _delay -= delayed;
        // A sound begins as loud as it is meant: its first moment is the most telling.
        if (_left < 0) (_left, _right) = (Left, Right);
        var (left, right) = _stopped ? (0, 0) : (Left, Right);
        var samples = clip.Samples;
        var step = clip.Channels;
        for (var i = delayed * 2; i < stereo.Length; i += 2)
        {
            if (_position >= samples.Length)
            {
                if (!Loop || samples.IsEmpty)
                {
                    _ended = true;
                    return;
                }
                _position = 0;
            }
            _left += (left - _left) * Glide;
            _right += (right - _right) * Glide;
            stereo[i] += samples[_position] * _left;
            stereo[i + 1] += samples[_position + step - 1] * _right;
            _position += step;
        }
        if (_stopped && (_delay > 0 || _left + _right < Inaudible)) _ended = true;
    }
}
