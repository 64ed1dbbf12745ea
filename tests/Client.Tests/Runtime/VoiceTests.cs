/*
 * Checks which sound listener is enabled as a second view comes and goes, and how the recording
 * tip counts time while the button is held.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class VoiceTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    [Fact]
    public void A_second_view_hears_alone_until_it_is_gone()
    {
        var scene = new Node("Scene").Add<SoundListener>();
        var unused = new Node("Unused").Add<SoundListener>();
        unused.Enabled = false;
        var stage = new Node("Stage");
        stage.Add<SoundListener>();
        stage.Add<BindAudioListener>();
        Assert.False(scene.Enabled);
        stage.Active = false;
        Assert.True(scene.Enabled);
        // Only a listener that the stage itself had silenced is enabled again; this one was off
        // before.
        Assert.False(unused.Enabled);

        // The silenced listener is gone when the stage closes again. Nothing is asserted here, but
        // an error logged on the way would fail Dispose.
        scene.Node.Destroy();
        _client.Step();
        stage.Active = true;
        stage.Active = false;
    }

    [Fact]
    public void The_tip_shows_how_long_the_player_has_spoken_while_he_holds_the_button()
    {
        var tips = new Node("Tips") { Active = false };
        var slider = new Node("Bar").Add<Slider>();
        tips.Add(new VoiceRecordingTipsWindow { tickdownSlider = slider });
        var button = new Node("Button").Add(new MicroPhoneButton { voiceRecordingTips = tips.Get<VoiceRecordingTipsWindow>()! });
        button.OnPointerDown(null!);
        for (var second = 0; second < 50; second++) _client.Step(0.1f);
        Assert.Equal(5, slider.value, 0.1f);
        button.OnPointerExit(null!);
        Assert.False(tips.Active);
        // A second press counts from zero, not from the 5 seconds reached before.
        button.OnPointerDown(null!);
        _client.Step(0.1f);
        Assert.InRange(slider.value, 0, 0.2f);
    }
}
