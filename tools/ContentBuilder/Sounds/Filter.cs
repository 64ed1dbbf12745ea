namespace Skarn.ContentBuilder;

/// <summary>Parts a sound into what lies below and above a frequency, twelve decibels an octave.</summary>
struct Filter
{
    float _cut, _damping, _first, _second;

    public void Tune(float hz, float resonance = 0)
    {
        _cut = MathF.Tan(MathF.PI * Math.Clamp(hz, 10, SoundClip.Rate * 0.45f) / SoundClip.Rate);
        _damping = 1.41f / (1 + resonance);
    }

    public (float Low, float High) Run(float sample)
    {
        var high = (sample - (_damping + _cut) * _first - _second) / (1 + _cut * (_cut + _damping));
        var band = _cut * high + _first;
        var low = _cut * band + _second;
        _first = _cut * high + band;
        _second = _cut * band + low;
        return (low, high);
    }
}
