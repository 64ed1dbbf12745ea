namespace Skarn.Platform;

/// <summary>Sounds that are turned up and down together. A group lies in another one when its path does.</summary>
public sealed class SoundGroup
{
    /// <summary>From here down nothing is heard.</summary>
    const float Silence = -80;

    float _from, _to, _seconds;
    double _start;

    public string Path = "";
    /// <summary>In decibels, like all volumes here.</summary>
    public float Volume;
    /// <summary>The name under which code can change the volume.</summary>
    public string Parameter = "";
    /// <summary>How far a change by code counts: players' wide range becomes one that suits the ear.</summary>
    public float ParameterShare = 1;

    internal SoundGroup? Parent { get; set; }
    internal float Exposed { get; set; }

    /// <summary>What its sounds are multiplied with.</summary>
    internal float Gain
    {
        get
        {
            var shift = Shift;
            if (Exposed <= Silence || shift <= Silence) return 0;
            return MathF.Pow(10, (Volume + Exposed * ParameterShare + shift) / 20) * (Parent?.Gain ?? 1);
        }
    }

    float Shift => _seconds > 0 ? float.Lerp(_from, _to, (float)Math.Clamp((Time.Now - _start) / _seconds, 0, 1)) : _to;

    internal void MoveTo(float shift, float seconds) => (_from, _to, _start, _seconds) = (Shift, shift, Time.Now, seconds);
}
