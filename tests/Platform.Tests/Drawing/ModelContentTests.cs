/*
 * Runs recipe texts through the content builder and checks the assets that come out. Write puts
 * recipes into a models folder, Build turns the content into bundles and returns the errors found,
 * and the bundle named after the folder is then opened from its bytes.
 */
using System.Numerics;
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

public sealed class ModelContentTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    void Write(string name, string text) => File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(_folder, "content", "models")).FullName, name), text);

    IReadOnlyList<ContentError> Build() => new Builder(Path.Combine(_folder, "content"), Path.Combine(_folder, "bundles")).Run();

    [Fact]
    public void A_recipe_arrives_in_the_game_as_a_model_with_its_pictures()
    {
        // The hero recipe has no colour, clip or picture of its own, so what is checked below
        // under its name must have come in through "use _body".
        Write("_body.model", "color skin #FF0000 glow=1\nclip walk 0.5 loop\n  a ry 0:0 1:90\npicture face half=100 size=8");
        Write("hero.model", "use _body\nnofloor\njoint a at=0,1,2\n  ball skin r=50");
        Assert.Empty(Build());

        var bundle = new BundleSet().Open("models", File.ReadAllBytes(Path.Combine(_folder, "bundles", "models")))!;
        var model = bundle.Take<ModelAsset>("hero")!;
        Assert.Equal(new ModelAsset.Joint("a", -1, new(0, 1, 2), Vector3.Zero), Assert.Single(model.Joints));
        Assert.Equal((0.5f, true, 90f), (model.Clip("walk")!.Length, model.Clip("walk")!.Loop, model.Clip("walk")!.Tracks[0].Keys[1].Value));
        // The clip can also be taken by itself, under the model's name and its own joined by a
        // hyphen.
        Assert.Equal(0.5f, bundle.Take<AnimationClip>("hero-walk")!.Length);
        Assert.True(model.FarMesh!.Vertices.Length < model.Mesh.Vertices.Length && model.Mesh.Vertices.Length < model.CloseMesh!.Vertices.Length);

        // A red ball that fills half the height, on nothing.
        var picture = bundle.Take<Sprite>("hero-face")!;
        Assert.Equal(new Vector2(8), picture.Size);
        Assert.Equal(Color.Parse("#FF0000").Packed, At(8, 6));
        Assert.Equal(0u, At(1, 1));

        // Source says where the sprite lies in its texture, so its corner is added before the
        // offset is taken, at 4 bytes a pixel. With Source at (0, 0) and a texture 16 wide, (8, 6)
        // begins at byte (6 * 16 + 8) * 4 = 416.
        uint At(int x, int y) => BitConverter.ToUInt32(picture.Texture.Pixels!, (((int)picture.Source.Y + y) * picture.Texture.Width + (int)picture.Source.X + x) * 4);
    }

    [Fact]
    public void A_missing_recipe_is_told_where_it_is_used()
    {
        Write("hero.model", "// a hero\nuse _body\njoint a");

        var error = Assert.Single(Build());

        Assert.Equal(("hero.model", 2), (Path.GetFileName(error.Place), error.Line));
    }
}
