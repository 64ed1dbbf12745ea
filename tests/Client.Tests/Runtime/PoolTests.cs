/*
 * Tests of the object pool, which hands out instances of templates registered under a key. Pop
 * takes a waiting instance or makes a new one, and setting an instance inactive is all it takes to
 * give it back. The constructor registers one template as "crumb", and the tests follow instances
 * by identity to see which of them comes out again. The last test covers how the key of a hero's
 * part is chosen from the templates that are registered.
 */
using System.Numerics;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class PoolTests : IDisposable
{
    readonly TestClient _client = new();
    readonly Node _template = new("Crumb", active: true);

    public PoolTests() => ObjectPoolDatabase.Add("crumb", _template);

    public void Dispose() => _client.Dispose();

    [Fact]
    public void What_came_back_first_goes_out_first()
    {
        Node first = ObjectPoolDatabase.Pop("crumb", null)!, second = ObjectPoolDatabase.Pop("crumb", null)!;
        Assert.Equal(("Crumb", ObjectPoolDatabase.defaultStartPosition), (first.Name, first.Position));
        // No call returns an instance: losing its active state puts it in the queue, so the order
        // of these two lines is the order in which they go out.
        first.Active = false;
        second.Active = false;

        // A position given to Pop is where the instance appears, and it is active again.
        Assert.Same(first, ObjectPoolDatabase.Pop("crumb", new Vector3(1, 2, 3)));
        Assert.Equal((true, new Vector3(1, 2, 3)), (first.Active, first.Position));
        // A node given in place of a position becomes the parent.
        Assert.Same(second, ObjectPoolDatabase.Pop("crumb", first));
        Assert.Same(first, second.Parent);
        // Both instances are in use by now, so Pop has to make a third.
        Assert.NotSame(first, ObjectPoolDatabase.Pop("crumb", null));
    }

    [Fact]
    public void Instances_made_ahead_wait_once_and_destroyed_ones_are_passed_over()
    {
        ObjectPoolDatabase.PreCreate("crumb", 2);
        Node first = ObjectPoolDatabase.Pop("crumb", null)!, second = ObjectPoolDatabase.Pop("crumb", null)!;
        // Had an instance been queued twice while it was made ahead, both calls could hand out the
        // same one.
        Assert.NotSame(first, second);
        // Set inactive first, so that it already waits in the pool when it is destroyed. Pop must
        // then skip it and go on to the second.
        first.Active = false;
        first.Destroy();
        second.Active = false;
        Assert.Same(second, ObjectPoolDatabase.Pop("crumb", null));
    }

    [Fact]
    public void A_new_scene_begins_without_templates_and_instances()
    {
        ObjectPoolDatabase.Init();
        // Leaves one instance waiting, so that the new scene has both a template and an instance
        // to forget.
        ObjectPoolDatabase.Pop("crumb", null)!.Active = false;
        SceneLoadManager.LoadScene("Nowhere");
        // The pool is empty as soon as the load is asked for, before it is done. Without a
        // template Pop gives null.
        Assert.Null(ObjectPoolDatabase.Pop("crumb", null));
        _client.StepUntil(() => SceneLoadManager.IsDone);
        _client.TakeErrors();
    }

    [Fact]
    public void A_skin_s_own_part_goes_before_the_hero_s_and_everybody_s()
    {
        // The key becomes more special with each template added: first the bare part, then hero
        // and part, then hero, skin and part.
        Assert.Equal("hit", ObjectPoolDatabase.GetRolePoolKey("mochi", 2, "hit"));
        ObjectPoolDatabase.Add("mochi_hit", _template);
        Assert.Equal("mochi_hit", ObjectPoolDatabase.GetRolePoolKey("mochi", 2, "hit"));
        ObjectPoolDatabase.Add("mochi_2_hit", _template);
        Assert.Equal("mochi_2_hit", ObjectPoolDatabase.GetRolePoolKey("mochi", 2, "hit"));
    }
}
