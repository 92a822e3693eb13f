/*
 * Checks two pools that keep game objects for reuse: EmptyObjectPool, which sorts them by a type
 * name and lives on Root, and BasePool, which belongs to a widget. Make builds the objects for
 * both and counts them in m_made, so a test can tell reuse from a new object. Told, added to each,
 * writes down the messages that an object receives. The scene root and the pool node are set
 * before the pool is added.
 */
namespace Crownmere.Tests;

public sealed class PoolTests : CoreTest
{
    readonly EmptyObjectPool m_pool;
    int m_made;

    public PoolTests()
    {
        GlobalManager.sceneRoot = new GameObject("SceneRoot");
        GlobalManager.pool_node = new GameObject("pool", Root);
        m_pool = Root.AddComponent<EmptyObjectPool>();
    }

    [Fact]
    public void Objects_come_back_in_the_order_they_went()
    {
        var first = Take("fx");
        var second = Take("fx");
        var parent = new GameObject("parent") { Position = new(5, 0, 0), Layer = 3 };
        m_pool.Free(first);
        // Freed with a delay of two seconds: still active after one, inactive after 2.1.
        m_pool.Free(second, 2);
        RunSeconds(1);
        Assert.Equal((false, true), (first.Active, second.Active));
        RunSeconds(1.1f);
        Assert.False(second.Active);

        // A zero position puts the object at its parent, here at (5, 0, 0) in the world, and it
        // takes on the parent's layer 3. The position (1, 1, 1) further down is taken as a place
        // in the world instead.
        Assert.Same(first, m_pool.Allocate(parent, "fx", Vector3.Zero, Quaternion.Identity, Make));
        Assert.Equal((Vector3.Zero, parent, 3), (first.LocalPosition, first.Parent, first.Layer));
        Assert.Same(second, m_pool.Allocate(parent, "fx", Vector3.One, Quaternion.Identity, Make));
        Assert.Equal((Vector3.One, 2), (second.Position, m_made));
        var told = second.GetComponent<Told>()!;
        // There is no "create" at the front: the message comes when an object is reused, not when
        // it is first made.
        Assert.Equal("destroy destroy-own create ", told.Messages);
    }

    [Fact]
    public void An_object_from_elsewhere_is_destroyed()
    {
        var stranger = new GameObject("stranger");
        m_pool.Free(stranger);
        Run(1);
        Assert.True(stranger.Destroyed);
        Assert.Equal(["game object not allocated by pool"], Errors);
    }

    [Theory]
    [InlineData(10, false, 4)]
    [InlineData(3, false, 0)]
    [InlineData(3, true, 3)]
    public void Memory_is_freed_a_part_at_a_time(int kinds, bool force, int emptied)
    {
        for (var i = 0; i < kinds; i++)
            m_pool.Free(Take($"fx{i}"));
        // Lets the clearing interval run out before the unload. Of ten kinds four are then
        // emptied, of three none, unless force empties all three.
        World.Step(GlobalManager.defaultCacheClearInterval + 1);
        m_pool.UnloadUnusedObjects(force);
        Assert.Equal(emptied, Enumerable.Range(0, kinds).Count(i => m_pool.__GetOrCreateCache($"fx{i}").cache_size == 0));
    }

    [Fact]
    public void A_widgets_own_pool_keeps_an_object_once()
    {
        var pool = new BasePool(Root);
        var template = Template.From("template", 1, 1, _ => Make());
        var item = pool.GetObject("item", template)!;
        pool.Recycle(item, "item");
        // If the second Recycle stored the item again, the last GetObject with a template would
        // hand out an object already in use.
        pool.Recycle(item, "item");
        Assert.Same(item, pool.GetObject("item", template, Vector3.One, isLocal: true));
        Assert.Equal(Vector3.One, item.LocalPosition);
        Assert.NotSame(item, pool.GetObject("item", template));
        // Both objects are out by now, and without a prefab none can be made, so the result is
        // null.
        Assert.Null(pool.GetObject("item", prefab: null));
    }

    GameObject Take(string type) => m_pool.Allocate(null, type, Vector3.Zero, Quaternion.Identity, Make)!;

    GameObject Make()
    {
        m_made++;
        var made = new GameObject("made");
        made.AddComponent<Told>();
        return made;
    }

    sealed class Told : Component
    {
        public string Messages = "";

        public void OnCreateObject() => Messages += "create ";

        public void OnDestroyObject() => Messages += "destroy ";

        public void OnDestroyObjectNoRecursive() => Messages += "destroy-own ";
    }
}
