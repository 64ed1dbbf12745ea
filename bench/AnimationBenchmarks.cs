using System.Text;
using BenchmarkDotNet.Attributes;
using Skarn.Platform;

namespace Skarn.Bench;

/// <summary>One frame of 10 running heroes, each in the middle of two timelines. May take 500 µs and allocate nothing.</summary>
[MemoryDiagnoser]
public class AnimationBenchmarks
{
    static readonly string[] Joints = ["hips", "body", "head", "armR", "armL", "legR", "legL", "weapon", "earR", "earL", "tail", "hat"];

    const string States = """
        <Animator>
          <float name="Speed" /><trigger name="BeHit" />
          <layer><state name="idle"><to state="run" when="Speed > 0" /></state><state name="run"><to state="idle" when="!Speed > 0" /></state></layer>
          <layer><to state="hit" when="BeHit" /><state name="none" /><state name="hit" /></layer>
        </Animator>
        """;

    [GlobalSetup]
    public void Start()
    {
        GameLoop.Restart();
        var bundle = BundleFile.Write([new("states", nameof(AnimatorController), Encoding.UTF8.GetBytes(States))]);
        var states = new BundleSet().Open("bench", bundle)!.Take<AnimatorController>("states");
        var model = new ModelAsset
        {
            Scale = 1,
            Joints = [.. Joints.Select((name, i) => new ModelAsset.Joint(name, i == 0 ? -1 : 0, new(0, 10, 0), default))],
            Clips = [MakeClip("idle", 3), MakeClip("run", 14), MakeClip("swing", 14)],
            Mesh = new() { Name = "hero", Vertices = new Mesh.Vertex[3], Indices = [0, 1, 2] },
        };
        for (var i = 0; i < 10; i++)
        {
            var hero = new Node();
            hero.Add(new ModelRenderer { Model = model });
            var animator = hero.Add(new Animator { Controller = states });
            animator.SetFloat("Speed", 1);
            for (var j = 0; j < 2; j++)
            {
                var timeline = new TimelineAsset();
                for (var track = 0; track < 6; track++) timeline.Tracks.Add(new AnimationTrack { Clips = { new PoseClip { Name = "swing", Start = track * 0.1, Duration = 0.5 } } });
                var director = new Node().Add(new Director { Timeline = timeline, Wrap = DirectorWrap.Loop });
                foreach (var track in timeline.Tracks) director.Bind(track, animator);
            }
        }
        Frame();
    }

    static AnimationClip MakeClip(string name, int tracks) => new()
    {
        Name = name,
        Length = 0.5f,
        Loop = true,
        Tracks = [.. Enumerable.Range(0, tracks).Select(i => new AnimationClip.Track(Joints[i % Joints.Length], (AnimationClip.Channel)(i / Joints.Length), [(0, 0), (0.3f, 40), (0.5f, -30), (1, 0)]))],
    };

    [Benchmark]
    public void Frame() => GameLoop.Current.Step(1 / 60f);
}
