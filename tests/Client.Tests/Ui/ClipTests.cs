/*
 * Checks what timeline clips do to labels, images, daylight, bound models and newly made pieces of
 * UI. Most tests build a one-track director with Play and then move it by Show, which sets a time
 * and evaluates at once, so results depend on chosen times and not on frames. The last two tests
 * let the client's steps drive the timeline instead, because they are about starting, stopping and
 * cleaning up.
 */
using System.Numerics;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

/// <summary>Timelines that act on windows.</summary>
public sealed class ClipTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>It shows the times that a test sets.</summary>
    static Director Play(TimelineTrack track, object? bound, params ReadOnlySpan<TimelineClip> clips)
    {
        track.Clips.AddRange(clips);
        // Manual and without a start on activation, so that the track can be bound before Play and
        // time moves only through Show.
        var director = new Node("Director").Add(new Director { Timeline = new() { Tracks = { track } }, PlayOnActivation = false, Manual = true });
        director.Bind(track, bound);
        director.Play();
        return director;
    }

    static void Show(Director director, double time)
    {
        director.Time = time;
        director.Evaluate();
    }

    /// <summary>
    /// Typing takes the duration less the hold time, and the first letter is there at once. With 3
    /// and 1, two seconds remain for four letters: at 1 that is 2 + 1 letters, "abc", and at 1.5 it
    /// is 3 + 1, the whole text.
    /// </summary>
    [Theory]
    [InlineData(3, 1, "a abc abcd abcd")]
    [InlineData(3, 3, "abcd abcd abcd abcd")]       // no time to type
    public void A_text_is_written_letter_by_letter(double duration, float holdTime, string expected)
    {
        var label = new Node("Label").Add<Label>();
        var director = Play(new RichTextPlayableTrack(), label, new RichTextPlayableAsset { Duration = duration, content = "abcd", holdTime = holdTime });
        var seen = new List<string>();
        foreach (var time in (double[])[0, 1, 1.5, 3])
        {
            Show(director, time);
            seen.Add(label.text);
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void An_image_fades_to_what_clips_say_and_back_to_its_own()
    {
        var image = new Node("Image").Add(new Image { color = new(1, 0, 0) });
        // The second clip has no fade of its own; it blends over the half second in which both
        // clips run. At 2.75 half of that has passed, which gives equal green and blue. At 1.25
        // the first clip's own fade is a quarter done, over the image's red.
        var director = Play(new ImageSwitcherTrack(), image, new ImageSwitcherClip { Start = 1, Duration = 2, FadeIn = 1, color = new(0, 1, 0) }, new ImageSwitcherClip { Start = 2.5, Duration = 1.5, color = new(0, 0, 1) });
        foreach (var (time, color) in ((double, Color)[])[(0.5, new(1, 0, 0)), (1.25, new(0.75f, 0.25f, 0)), (2, new(0, 1, 0)), (2.75, new(0, 0.5f, 0.5f))])
        {
            Show(director, time);
            Assert.Equal(color, image.color);
        }
        // Stopping gives the image back the colour it had before the timeline.
        director.Stop();
        Assert.Equal(new(1, 0, 0), image.color);
    }

    [Fact]
    public void Daylight_fades_in_the_way_of_the_later_clip()
    {
        Color white = Color.White, red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1), grey = new(0.5f, 0.5f, 0.5f);
        var sky = new Material();
        var director = Play(new AmbientSettingTrack(), null,
            new AmbientSettingAsset { Duration = 2, FadeIn = 1, ambientMode = AmbientSettingAsset.AmbientMode.Flat, ambientLight = blue },
            new AmbientSettingAsset { Start = 1, Duration = 2, ambientMode = AmbientSettingAsset.AmbientMode.Trilight, ambientSkyColor = green, ambientEquatorColor = red, ambientGroundColor = blue },
            new AmbientSettingAsset { Start = 3, Duration = 1, ambientMode = AmbientSettingAsset.AmbientMode.Skybox, ambientIntensity = 0.5f, skybox = sky });
        foreach (var (time, light, layers, box) in ((double, Color, (Color, Color)?, Material?)[])
        [
            (0.25, blue, null, null),       // One clip alone counts in full.
            (1.5, Color.Lerp(white, red, 0.5f), (Color.Lerp(white, green, 0.5f), Color.Lerp(white, blue, 0.5f)), null),
            (2.5, red, (green, blue), null),
            (3.5, grey, null, sky),
        ])
        {
            Show(director, time);
            Assert.Equal((light, layers, box), (SceneView.Current.Ambient, SceneView.Current.AmbientLayers, SceneView.Current.Skybox));
        }
    }

    sealed class Model : BindableDataProvider
    {
        public List<string> Written { get; } = [];

        /// <summary>
        /// The key itself is the number, so a test can give the limits of a count as keys "10" and
        /// "20" without storing anything.
        /// </summary>
        public override int GetInt(string key) => int.Parse(key);
        public override void SetInt(string key, int value) => Written.Add($"{value}");
        public override void SetBool(string key, bool value) => Written.Add($"{key}={value}");
    }

    [Theory]
    [InlineData("10", "20", "10 15 20 20")]
    [InlineData("20", "10", "20 15 10 10")]
    public void A_number_counts_up_or_down_and_never_back(string from, string to, string expected)
    {
        var model = new Model();
        var director = Play(new BindValueTrack(), model, new LerpBindIntValueAsset { Duration = 2, key = "shown", minKey = from, maxKey = to });
        // Time goes back from 1 to 0.5 on purpose. That step writes nothing, so 15 is followed
        // directly by the end value, which has been written twice by the time the director has
        // stopped.
        foreach (var time in (double[])[0, 1, 0.5, 2]) Show(director, time);
        director.Stop();
        Assert.Equal(expected, string.Join(' ', model.Written));
    }

    [Fact]
    public void A_window_plays_its_timeline_into_its_own_model_until_another_takes_its_place()
    {
        Model first = new(), second = new();
        var timeline = new TimelineAsset { Tracks = { new BindValueTrack { Clips = { new SetBindBoolValueAsset { Duration = 1, key = "Lit", value = true } } } } };
        var node = new Node("Window");
        node.Add(new Director { Timeline = timeline });
        node.Add(new BindActionToPlayablePlay { key = "Play" });
        first.BindDataToGameObject(node);
        first.SetChanged("Play");
        _client.Step();
        // Binding the second model ends the play begun for the first, and the closing
        // "Playing=False" still goes to the first. The second gets nothing, as its own "Play" was
        // never reported as changed.
        second.BindDataToGameObject(node);
        _client.Step();
        Assert.Equal(["Playing=True", "Lit=True", "Lit=True", "Playing=False"], first.Written);
        Assert.Empty(second.Written);
    }

    [Fact]
    public void A_clip_brings_a_new_piece_of_ui_and_takes_it_away()
    {
        var parent = new Node("Parent");
        parent.Add(new Rect { sizeDelta = new(200, 100) });
        var track = new RectTransformCreateTrack();
        // Anchored to the upper right corner of a 200 by 100 parent, the text stands at (100, 50)
        // from the middle. Its runtime key lets the next clip find it as a parent.
        track.Clips.Add(new RectTransformCreateTextAsset { Duration = 1, rectTransformRef = "place", text = "+5", createRuntimeKey = "prize", anchorMin = Vector2.One, anchorMax = Vector2.One });
        track.Clips.Add(new RectTransformCreateImageAsset { Start = 0.5, Duration = 1, useRuntime = true, runtimeKey = "prize" });
        // No element has this key, so the clip makes nothing, neither below the text nor below the
        // parent.
        track.Clips.Add(new RectTransformCreateImageAsset { Start = 0.5, Duration = 1, useRuntime = true, runtimeKey = "nobody" });
        parent.Add<UIComponent>().Play(new TimelineAsset { Name = "prize", Tracks = { track } });
        _client.Step(0.6f);
        var text = RuntimeUIManager.GetUIComponent("prize")!;
        Assert.Equal(("+5", parent, new Vector3(100, 50, 0)), (text.Get<Label>()!.text, text.Node.Parent, text.Node.LocalPosition));
        Assert.Equal(new(32), Assert.Single(text.Node.Children).Get<Rect>()!.size);
        // At 1.2 the text's clip is over but the image's would run until 1.5; the image goes all
        // the same, as it hangs below the text.
        _client.Step(0.6f);
        Assert.Empty(parent.Children);
        Assert.Null(RuntimeUIManager.GetUIComponent("prize"));
    }
}
