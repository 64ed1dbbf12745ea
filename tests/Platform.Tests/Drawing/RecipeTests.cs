/*
 * Checks the recipe language: the faults it tells, mirrored joints and their clips, recipes that
 * use others, and the meshes and shading that are built. Texts are read into a recipe, built into
 * a model, and then the joints, tracks or vertices are examined. Apart from the faults, the tests
 * look at geometry and numbers, not at fixed vertex lists, so a part may be tessellated
 * differently as long as it stays closed and faces outward.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class RecipeTests
{
    const string Colors = "color skin #000000>#FFFFFF\ncolor eye #FF0000\n";

    static Recipe Read(string text) => Recipe.Read("test.model", Colors + text);

    [Theory]
    [InlineData("joint a\n  ball fur r=5", 4, "there is no colour 'fur'")]
    [InlineData("joint a\n  ball skin r=five", 4, "'five' is no number")]
    [InlineData("joint a\n  ball skin radius=5", 4, "'ball' knows no 'radius'")]
    [InlineData("joint a\n  sphere skin r=5", 4, "there is no part 'sphere'")]
    [InlineData("ball skin r=5", 3, "'ball' must stand below a joint")]
    [InlineData("joint a\n  box skin size=5\n  dot eye size=1", 5, "'dot' needs a ball right above it")]
    [InlineData("joint a\njoint a", 4, "there are two joints 'a'")]
    [InlineData("joint a\njoint b on=hand", 4, "there is no joint 'hand' to put 'b' on")]
    [InlineData("color coat red", 3, "'red' is no colour")]
    [InlineData("joint a\nclip walk 1\n  b rx 0:1", 5, "there is no joint 'b'")]
    [InlineData("joint a\nclip walk 1\n  a rw 0:1", 5, "'rw' is no channel")]
    [InlineData("joint a\nclip walk 1\n  a rx 0", 5, "'0' is no key")]
    [InlineData("joint a\n\tball skin r=5", 4, "indent with spaces")]
    public void A_fault_is_told_with_its_line(string text, int line, string message)
    {
        var error = Assert.Throws<ContentError>(() => Read(text));

        Assert.Equal(("test.model", line), (error.Place, error.Line));
        // Only the beginning is compared, so a message may go on after the fault itself.
        Assert.StartsWith(message, error.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void A_paired_limb_stands_and_moves_as_a_mirror_image()
    {
        var model = Read("""
            joint body at=0,10,0
              joint arm at=5,2,0 turn=0,0,30 mirror
                ball skin at=1,0,0 r=3
            joint sword on=armR at=2,0,0
              ball skin r=1
            clip wave 1 loop
              arm rz 0:10 1:10
              arm rx 0:20 1:20
              armL py 0:0 .5:1 1:0
              armR py 0:0 .25:8 1:0
              armL = armR .5
            """).Build("test");

        // "mirror" makes two joints of one, the right before the left, so armR has index 1 and
        // armL index 2. The sword's parent index of 1 below therefore means armR.
        Assert.Equal(["body", "armR", "armL", "sword"], model.Joints.Select(joint => joint.Name));
        Assert.Equal((new Vector3(-5, 2, 0), new Vector3(0, 0, -30)), (model.Joints[2].Position, model.Joints[2].Turn));
        Assert.Equal(1, model.Joints[3].Parent);
        // Mirroring in x turns the signs of the x shift and of turns about z, but not of turns
        // about x: rz 10 becomes -10 on the left, while rx stays 20.
        Assert.Equal((10, -10, 20), (At("armR", AnimationClip.Channel.TurnZ, 0), At("armL", AnimationClip.Channel.TurnZ, 0), At("armL", AnimationClip.Channel.TurnX, 0)));
        // The left arm does half a length later what the right one did.
        Assert.Equal((8, 8), (At("armR", AnimationClip.Channel.ShiftY, 0.25f), At("armL", AnimationClip.Channel.ShiftY, 0.75f)));

        float At(string joint, AnimationClip.Channel channel, float time) =>
            AnimationClip.Sample(model.Clip("wave")!.Tracks.Single(track => track.Joint == joint && track.Channel == channel).Keys, time);
    }

    [Fact]
    public void A_skin_is_another_recipe_with_colours_of_its_own()
    {
        // The function stands in for the file system: it gets the name after "use" and returns the
        // place and text. The user's own "skin" wins over the one in the body, while "eye" comes
        // through unchanged.
        var skin = Recipe.Read("skin.model", "use body\ncolor skin #00FF00", (name, _) => (name, Colors + "joint a\n  ball skin r=5\n  dot eye size=1"));

        var colors = skin.Build("skin").Mesh.Vertices.Select(vertex => vertex.Color).Distinct();

        Assert.Equal([Color.Parse("#00FF00").Packed, Color.Parse("#FF0000").Packed], colors);
        // A recipe that uses itself must end in an error at its "use" line and not in endless
        // reading.
        Assert.Equal(1, Assert.Throws<ContentError>(() => Recipe.Read("a.model", "use a", (_, _) => ("a.model", "use a"))).Line);
    }

    [Theory]
    [InlineData("ball skin r=10,20,5 at=3,30,0 turn=10,20,30 stretch=1,2,1")]
    [InlineData("capsule skin to=10,20,5 r=8,3 at=0,30,0")]
    [InlineData("box skin size=20,10,30 round=3 at=0,30,0")]
    [InlineData("ring skin r=20,5 at=0,30,0")]
    [InlineData("tube skin r=3,6,2 at=0,30,0 pts=0,0,0;10,5,0;10,20,5;-5,25,0")]
    [InlineData("lathe skin at=0,30,0 pts=0,0;10,0;12,10;5,20;0,20")]
    [InlineData("lathe skin sharp at=0,30,0 pts=0,0;10,0;12,10;5,20;0,20")]
    [InlineData("plate skin at=0,30,0 thick=8 round=6 sharp pts=0,30;9,12;29,10;14,-5;18,-25;0,-15;-18,-25;-14,-5;-29,10;-9,12")]
    public void Skins_are_closed_and_face_outward(string part)
    {
        // A paired part also shows that its mirror image is not turned inside out.
        var mesh = Read($"joint a\n  joint b at=40,0,0 mirror\n    {part}").Build("test").StillMesh;

        // Each triangle and the origin span a small pyramid with a signed volume. In a closed mesh
        // the parts outside the body cancel out; faces turned the wrong way count against the sum.
        var volume = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 a = Corner(i), b = Corner(i + 1), c = Corner(i + 2);
            // Clockwise faces in a left-handed world give a volume above 0 only when they look outward and leave no hole.
            volume -= Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
            var face = Vector3.Cross(b - a, c - a);
            // The cross product of a clockwise face points inward, so its product with the outward
            // normal should be below 0. The 0.2 leaves room for rounded normals on coarse faces,
            // and slivers are skipped because their direction means little.
            if (face.Length() > 1) Assert.True(Vector3.Dot(face, mesh.Vertices[mesh.Indices[i]].Normal) <= face.Length() * 0.2f);
        }
        Assert.True(volume > 500, $"volume {volume}");

        Vector3 Corner(int index) => mesh.Vertices[mesh.Indices[index]].Position;
    }

    [Fact]
    public void Parts_shade_each_other_and_the_ground_shades_all_but_held_things_shade_nobody()
    {
        // The lowest byte of Surface holds the light, with 255 for unshaded. The minimum finds the
        // darkest vertex, so one shaded spot is enough to lower the result.
        static float Light(string text) => Read(text).Build("test").Mesh.Vertices.Min(vertex => vertex.Surface & 0xFF);

        var free = Light("joint a\n  ball skin r=10 at=0,100,0");
        var onGround = Light("joint a\n  ball skin r=10 at=0,10,0");
        var beside = Light("joint a\n  ball skin r=10 at=0,100,0\n  ball skin r=10 at=0,125,0");
        // The balls stand as in the case before, 25 apart with radii of 10, but the second hangs
        // on a joint of its own. That alone must bring the light back to 255.
        var holding = Light("joint a\n  ball skin r=10 at=0,100,0\njoint b on=a\n  ball skin r=10 at=0,125,0");

        Assert.Equal((255, 255), (free, holding));
        Assert.True(onGround < 100 && beside < 200, $"{onGround} {beside}");
    }
}
