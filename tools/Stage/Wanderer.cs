namespace Skarn.Stage;

/// <summary>Walks in circles and strikes now and then.</summary>
sealed class Wanderer : Fighter
{
    float _angle, _untilStrike;

    public required float Phase { get; init; }

    protected override void OnStarted() => (_angle, _untilStrike) = (Phase * MathF.Tau, Phase);

    protected override void OnFrame()
    {
        _angle += Time.Delta;
        Walk(new(MathF.Cos(_angle), 0, MathF.Sin(_angle)));
        _untilStrike -= Time.Delta;
        if (_untilStrike > 0) return;
        _untilStrike = 1;
        Strike();
    }
}
