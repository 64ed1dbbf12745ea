using System.Globalization;
using System.Text.RegularExpressions;

namespace Skarn.Platform;

/// <summary>Lets the number in a label count up to what it says. Stands on a <see cref="MotionTrack"/>.</summary>
public sealed partial class CountClip : TimelineClip
{
    public double From { get; set; }

    protected internal override ClipBehaviour CreateBehaviour(Director director) => new Counter(From);

    /// <summary>The first number that is no part of a tag.</summary>
    [GeneratedRegex(@"\d[\d,]*(?![^<]*>)")]
    private static partial Regex Number();

    sealed class Counter(double from) : ClipBehaviour
    {
        Label? _label;
        string _full = "", _shown = "";
        Match? _number;

        protected internal override void OnClipStarted() => _number = null;

        protected internal override void OnFrame(object? bound, PlayingClip clip)
        {
            _label = (bound as Rect)?.Node.GetBelow<Label>();
            if (_label is null) return;
            // Somebody may have changed the text meanwhile: that is the new goal.
            if (_number is null || _label.text != _shown)
            {
                _full = _label.text;
                _number = Number().Match(_full);
            }
            if (!_number.Success || !double.TryParse(_number.ValueSpan, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var to)) return;
            var value = Math.Round(double.Lerp(from, to, clip.Progress)).ToString(_number.Value.Contains(',') ? "N0" : "0", CultureInfo.InvariantCulture);
            _shown = string.Concat(_full.AsSpan(0, _number.Index), value, _full.AsSpan(_number.Index + _number.Length));
            _label.text = _shown;
        }

        protected internal override void OnClipStopped()
        {
            if (_label && _label.text == _shown) _label.text = _full;
        }
    }
}
