/*
 * Checks how looks are loaded from bundles into the object pool, how the camera's size glides, and
 * how a model's materials and visibility are changed and reset. The first two tests fill bundles
 * with small configs, preload them by role index and look at the pool keys or the error. The
 * others drive components on plain nodes and read the camera or the renderers.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class VisualConfigTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>Others ask for these names letter by letter.</summary>
    [Fact]
    public void Looks_of_heroes_and_skins_are_found_under_their_keys()
    {
        // Preloading is given just the index 7, so the key that names the bundle and its config
        // must be registered first.
        RoleKeyIndexDatabase.Add("Hero", 7);
        _client.AddBundle("visual/roles/hero",
            ("Hero", "RoleVisualConfig", """{ "roleIndex": 7, "visual": "Root", "changePrefabs": [{ "key": "Hero_frog", "prefab": "Frog" }] }"""),
            ("Root", nameof(Template), "<Node name=\"Root\" />"), ("Frog", nameof(Template), "<Node name=\"Frog\" />"));
        _client.AddBundle("visual/skins/Hero_2",
            ("Hero_2", "SkinVisualConfig", """{ "roleKey": "Hero", "skinIndex": 2, "visual": "Body", "changePrefabs": [{ "key": "owl", "prefab": "Body" }] }"""),
            ("Body", nameof(Template), "<Node name=\"Body\" />"));

        _client.Run(RoleVisualDatabase.PreloadRole(7));
        _client.Run(SkinVisualDatabase.PreloadSkin(7, 2));

        // A role's extra prefab is filed under its key as written, "Hero_frog", while a skin's
        // "owl" gets the skin's name in front and becomes "Hero_2_owl".
        Assert.Equal(["Root", "Body", "Frog", "Body"], new[] { "Hero", "Hero_2", "Hero_frog", "Hero_2_owl" }.Select(static key => ObjectPoolDatabase.Get(key)?.Name));
        // The skin's own entry is preferred, then the role's. With neither, the bare key comes
        // back.
        Assert.Equal(("Hero_2_owl", "Hero_frog", "cat"), (ObjectPoolDatabase.GetRolePoolKey("Hero", 2, "owl"), ObjectPoolDatabase.GetRolePoolKey("Hero", 2, "frog"), ObjectPoolDatabase.GetRolePoolKey("Hero", 2, "cat")));
        // Skin 1 was not preloaded and is left out, without a null in its place.
        Assert.Equal([2], RoleVisualDatabase.GetRole(7)!.GetSkinList([1, 2]).Select(static skin => skin.skinIndex));
    }

    [Fact]
    public void A_hero_without_looks_is_told()
    {
        RoleKeyIndexDatabase.Add("Ghost", 9);
        // The bundle is there but has no config called "Ghost", so it is the asset that fails to
        // load.
        _client.AddBundle("visual/roles/ghost", ("Other", "RoleVisualConfig", "{}"));
        _client.Run(RoleVisualDatabase.PreloadRole(9));
        Assert.Contains("读取 RoleVisualConfig AB包失败！！ Ghost in Assetbundle visual/roles/ghost Failed!", _client.TakeErrors());
    }

    [Fact]
    public void The_view_widens_from_where_it_is()
    {
        var controller = new Node("Camera").Add<CameraController>();
        var camera = GameLoop.Current.TopNodes.Select(static top => top.Get<VirtualCamera>()).First(static found => found is not null)!;
        CameraController.SizeLen(600, 0.5f);
        _client.Step(0.24f);
        // The way is linear: 0.24 of 0.5 s is 48 percent, and 756 fits a start at 900, as 900 -
        // 300 * 0.48.
        Assert.Equal(756, camera.HalfHeight, 1f);
        // Called before the first glide is over. Half of the new time leads halfway from 756 to
        // 956, so the glide starts at the current size and not at the former goal of 600.
        CameraController.SizeLen(956, 0.4f);
        _client.Step(0.2f);
        Assert.Equal(856, camera.HalfHeight, 1f);
        CameraController.ResetLenSize(0);
        _client.Step();
        Assert.Equal(controller.m_lenOrthSize, camera.HalfHeight);
    }

    [Fact]
    public void A_model_changes_its_materials_where_it_has_them_and_comes_back_normal()
    {
        var (normal, clear) = (new Material(), new Material { Alpha = 0.5f });
        var node = new Node("Model");
        var (both, one) = (node.Add(new ModelRenderer { SharedMaterial = normal }), new Node("Hat", node).Add(new ModelRenderer { SharedMaterial = normal }));
        var materials = node.Add(new RenderMaterialController { m_changeMaterialRenderList = [new() { render = both, materials = [normal, clear] }, new() { render = one, materials = [normal] }] });
        var visible = node.Add<RenderVisibleController>();

        // The hat's list has no entry 1, so it keeps its normal material while the index still
        // becomes 1.
        materials.SetMaterial(1);
        visible.SetVisible(false);
        Assert.Equal((clear, normal, 1, false), (both.SharedMaterial, one.SharedMaterial, materials.materialIndex, one.Enabled));
        materials.SetMaterialPlay(0);
        // SetMaterialPlay changes the material for a while without touching materialIndex, so
        // restoring goes back to 1, the clear one.
        materials.RestoreMaterialPlay();
        Assert.Equal(clear, both.SharedMaterial);

        // Switching the node off undoes the material, its index and the hiding, so a model taken
        // from the pool again starts normal.
        node.Active = false;
        Assert.Equal((normal, 0, true), (both.SharedMaterial, materials.materialIndex, one.Enabled));
    }
}
