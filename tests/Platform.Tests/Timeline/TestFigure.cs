/*
 * Builds a figure node with a ModelRenderer and an Animator, so that tests can read from two joint
 * angles which clip is on and how far it is blended. The static model is built once and shared by
 * the figures.
 */
namespace Skarn.Platform.Tests;

/// <summary>A figure with an arm and a leg, and an animator whose states are given as text.</summary>
public sealed class TestFigure
{
    /// <summary>
    /// The rx values tell the clips apart: idle turns both joints to 10, swing both to 80, and walk
    /// only the leg, to 40.
    /// </summary>
    static readonly ModelAsset Model = Recipe.Read("test.model", """
        color skin #FFFFFF
        nofloor
        joint arm at=0,10,0
          ball skin r=1
        joint leg
          ball skin r=1
        clip idle 1 loop
          arm rx 0:10
          leg rx 0:10
        clip walk 1 loop
          arm py 0:0 1:8
          leg rx 0:40
        clip swing 0.5
          arm rx 0:80
          leg rx 0:80
        """, (_, _) => default).Build("test");

    readonly TestBundles _bundles = new();

    /// <summary>
    /// Wraps the text in an Animator element and reads it through a bundle. Broken states fail
    /// here, not later as a wrong angle.
    /// </summary>
    public TestFigure(string states)
    {
        Node = new Node("figure");
        Node.Add(new ModelRenderer { Model = Model });
        Animator = new Animator { Controller = _bundles.Open("b", ("a", "AnimatorController", $"<Animator>{states}</Animator>")).Take<AnimatorController>("a") };
        Assert.Empty(_bundles.Errors);
        Node.Add(Animator);
    }

    public Node Node { get; }
    public Animator Animator { get; }

    /// <summary>Degrees about x.</summary>
    public (float Arm, float Leg) Turns => (Joint("arm").LocalAngles.X, Joint("leg").LocalAngles.X);

    public Node Joint(string name) => Node.Get<ModelRenderer>()!.Joint(name)!;

    /// <summary>
    /// One key holds 20 degrees throughout, on the arm only, so the leg shows what lies beneath.
    /// </summary>
    public static AnimationClip Wave { get; } = new()
    {
        Name = "wave",
        Length = 1,
        Tracks = [new("arm", AnimationClip.Channel.TurnX, [(0, 20)])],
    };
}
