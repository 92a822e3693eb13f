/*
 * Fixes the behaviour of JsonTree, an ordered map from keys to values that is read and written by
 * dotted paths. A tree can have a prototype that answers for missing keys, can be frozen, and can
 * be given back for reuse. The tests cover paths, prototypes, combining, conversion and order,
 * mostly by comparing the compact JSON of ToString. JsonTree.Report and the trees given back are
 * shared between tests, so code that touches them has to allow for other threads.
 */
using System.Text;

namespace Crownmere.Tests;

public sealed class JsonTreeTests
{
    /// <summary>
    /// Squire serves as the default in the enum test, where a stored 0 gives the default and not
    /// None.
    /// </summary>
    enum Rank { None, Squire, Knight }

    /// <summary>
    /// Parse returns null for damaged text; throwing here makes a typing error in a test show at
    /// its source.
    /// </summary>
    static JsonTree Tree(string json) => JsonTree.Parse(json) ?? throw new FormatException(json);

    [Fact]
    public void Paths_lead_through_trees_and_mixed_lists()
    {
        var tree = Tree("""{"a": {"b": 1, "": {"c": 4}}, "list": [{"x": 1}, {"x": 2}], "numbers": [7, 8]}""");

        Assert.Equal(1, tree.GetInt("a.b"));
        Assert.Equal(7, tree.GetInt("a.c", 7));
        // The empty part between the two dots is a key of its own and leads through the member
        // named "".
        Assert.Equal(4, tree.GetInt("a..c"));
        Assert.Equal("""{"b":1,"":{"c":4}}""", tree.GetString("a"));
        Assert.Equal(2, tree.GetInt("list.1.x"));
        // All four miss and give 0: an index past the end, a negative index, a step into a plain
        // list of numbers, and a step into a number.
        Assert.Equal([0, 0, 0, 0], new[] { "list.2.x", "list.-1.x", "numbers.0", "a.b.c" }.Select(path => tree.GetInt(path)));

        // With onekey the whole text "a.b" becomes one key at the top. Reading finds this key
        // before it tries the path, so the branch a still holds 1.
        tree.SetInt("a.b", 2, onekey: true);
        Assert.Equal(2, tree.GetInt("a.b"));
        Assert.Equal(1, tree.GetSubJsonTree("a")!.GetInt("b"));
    }

    [Fact]
    public void Who_keeps_a_branch_sees_what_its_tree_has_become()
    {
        var tree = Tree("""{"gone": 1, "worn": {"4": {"id": "plate", "stars": 0, "gem": 1}}}""");
        var plate = tree.GetSubJsonTree("worn.4")!;
        // The tree is changed in place: gone and gem disappear, the order follows the new tree,
        // and the branch worn.4 stays the same object. Code that holds such a branch therefore
        // sees the new values.
        tree.BecomeLike(Tree("""{"new": {"a": 1}, "worn": {"2": {"id": "sword"}, "4": {"id": "plate", "stars": 1}}}"""));
        Assert.Equal("""{"new":{"a":1},"worn":{"2":{"id":"sword"},"4":{"id":"plate","stars":1}}}""", tree.ToString());
        Assert.Same(plate, tree.GetSubJsonTree("worn.4"));
    }

    [Fact]
    public void Reading_a_path_allocates_nothing()
    {
        var tree = Tree("""{"info": {"lord": {"lv": 17, "name": "Ada"}, "list": [{"x": 3}]}}""");
        // A first run gets one-time allocations, such as those of compiling, out of the way before
        // the count is taken.
        Read();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Read();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Read()
        {
            // The sum is 17 + 3 + 0, the missing path counting as 0. A plain comparison is used
            // because an assertion could allocate and spoil the count.
            if (tree.GetInt("info.lord.lv") + tree.GetFloat("info.list.0.x") + tree.GetInt("info.no.way") != 20
                || tree.GetString("info.lord.name") != "Ada")
                throw new InvalidOperationException();
        }
    }

    [Fact]
    public void A_prototype_answers_for_what_a_tree_lacks()
    {
        var far = Tree("""{"q": 3}""");
        var near = Tree("""{"p": 2, "own": 9, "a": {"b": 1}}""");
        var tree = Tree("""{"own": 1}""");
        (tree.prototype, near.prototype) = (near, far);
        // Making a tree its own prototype has no effect: near stays in place, as the check on the
        // copy shows, and lookups cannot run in a circle.
        tree.prototype = tree;

        Assert.Equal([3, 2, 1], new[] { "q", "p", "own" }.Select(path => tree.GetInt(path)));
        // GetKeys adds the keys of the direct prototype only; q, two levels away, is missing here
        // although ContainsKey finds it.
        Assert.Equal(["own", "p", "a"], tree.GetKeys());
        Assert.Equal(["own"], tree.GetKeysArray());
        Assert.True(tree.ContainsKey("q"));
        Assert.False(tree.HaveOwnValue("q"));

        // The path leads into the branch a that near owns, so the write changes near, and tree
        // gets no member of its own.
        tree.SetInt("a.c", 2);
        Assert.Equal(2, near.GetInt("a.c"));
        Assert.Equal(["own"], tree.GetKeysArray());

        var copy = tree.Clone();
        Assert.Equal(["own"], copy.GetKeysArray());
        // A clone copies the tree's own members but shares the prototype.
        Assert.Same(near, copy.prototype);
    }

    [Fact]
    public void Writing_makes_the_way_and_removing_does_not()
    {
        // Create takes keys and values in turn: a repeated key keeps the last value, a dotted key
        // builds a branch, and a last key without a value is dropped.
        var tree = JsonTree.Create("k", 1, "k", 2, "x.y", 1, "a", 5, "left over");
        // The number 5 stands in the way of the path and gives place to a branch.
        tree.SetInt("a.b", 1);
        Assert.Equal("""{"k":2,"x":{"y":1},"a":{"b":1}}""", tree.ToString());

        Assert.False(tree.Remove("k.missing"));
        // A failed removal leaves no empty branch "none" behind, whereas removing x.y below keeps
        // the emptied x.
        Assert.False(tree.Remove("none.missing"));
        Assert.True(tree.Remove("x.y"));
        Assert.Equal("""{"k":2,"x":{},"a":{"b":1}}""", tree.ToString());
    }

    [Fact]
    public void Trees_are_combined()
    {
        var tree = Tree("""{"a": {"b": 1}, "n": 5}""");
        // Branches that both sides have are combined, so b survives beside c; plain values such as
        // n are overwritten.
        tree.Replace(Tree("""{"a": {"c": 2}, "n": 6}"""));
        Assert.Equal("""{"a":{"b":1,"c":2},"n":6}""", tree.ToString());

        // The indexer stores "a.b" as one literal key, and Merge then follows it as a path.
        tree.Merge(new JsonTree { ["a.b"] = 3 });
        Assert.Equal("""{"a":{"b":3,"c":2},"n":6}""", tree.ToString());

        Assert.True(tree.SetJsonString("a.d", "[1, 2]"));
        // Neither the null text nor the damaged one touches the old value: a.d still reads as [1,
        // 2] at the end. Without a path the text has to be an object, so "[1]" is turned down.
        Assert.False(tree.SetJsonString("a.d", "null"));
        Assert.Throws<FormatException>(() => tree.SetJsonString("a.d", "{"));
        Assert.False(tree.SetJsonString("[1]"));
        Assert.Equal([1, 2], tree.GetIntList("a.d"));
    }

    [Fact]
    public void Frozen_trees_and_keys_refuse_writes()
    {
        // Remove and Clear are refused as well, even though the empty tree holds nothing they
        // could change.
        Action[] writes =
        [
            () => JsonTree.Empty.SetInt("a", 1), () => JsonTree.Empty["a"] = 1, () => JsonTree.Empty.Add("a", 1),
            () => JsonTree.Empty.Remove("a"),
            () => JsonTree.Empty.Clear(), () => JsonTree.Empty.SetJsonString("a", "1"), () => JsonTree.Empty.AddInt("a", 1),
        ];
        Assert.All(writes, write => Assert.Equal("jsontree is frozen!", Assert.Throws<InvalidOperationException>(write).Message));

        var tree = JsonTree.Create("name", "Ada");
        tree.FreezeKey("name");
        Assert.Equal("name is frozen!", Assert.Throws<InvalidOperationException>(() => tree.SetString("name", "Eve")).Message);

        // Giving a tree back makes it available to the next Create, which returns the same object
        // without its members and frozen keys. A second return throws, since one object could
        // otherwise be handed out twice.
        JsonTree.FreeJsonTree(tree);
        Assert.Throws<InvalidOperationException>(() => JsonTree.FreeJsonTree(tree));
        var next = JsonTree.Create();
        Assert.Same(tree, next);
        next.SetString("name", "Eve");
        Assert.Equal("""{"name":"Eve"}""", next.ToString());
    }

    [Fact]
    public void Values_are_converted()
    {
        var tree = JsonTree.Create("text", " 12 ", "none", "", "word", "abc", "half", 2.5, "big", 4294967297, "yes", " TRUE ", "two", 2,
            "zero", 0, "list", new List<int> { 1, 2 });

        // The default 9 is for missing values: an empty text reads as 0 here, while GetFloat below
        // gives its default for it. 4294967297 keeps its low 32 bits, which are 1.
        Assert.Equal([12, 0, 2, 1, 2], new[] { "text", "none", "half", "big", "two" }.Select(path => tree.GetInt(path, 9)));
        // GetInt throws on unreadable text, whereas GetFloat reports the failure and returns its
        // default.
        Assert.Throws<FormatException>(() => tree.GetInt("word"));
        Assert.Equal((2.5f, 3f, 12.0), (tree.GetFloat("half"), tree.GetFloat("none", 3), tree.GetDouble("text")));
        Assert.Equal([true, true, false, true], new[] { "yes", "two", "zero", "missing" }.Select(path => tree.GetBool(path, true)));
        Assert.Equal((Rank.Knight, Rank.Squire), (tree.GetEnum<Rank>("two"), tree.GetEnum("zero", Rank.Squire)));
        Assert.Equal(["2.5", "4294967297", "[1,2]", ""], new[] { "half", "big", "list", "missing" }.Select(tree.GetString));
    }

    /// <summary>
    /// Floats are rounded to 7 significant digits and doubles to 15, so 1234567.9f reads as
    /// 1234568. A bool reads as "True", although it is written to JSON as true.
    /// </summary>
    [Theory]
    [InlineData(0.1f, "0.1")]
    [InlineData(1234567.9f, "1234568")]
    [InlineData(0.30000000000000004, "0.3")]
    [InlineData(1.0 / 3, "0.333333333333333")]
    [InlineData(true, "True")]
    public void Fractions_read_as_text_lose_their_rounding_noise(object value, string text) =>
        Assert.Equal(text, JsonTree.Create("value", value).GetString("value"));

    [Fact]
    public void Misuse_is_reported_and_survived()
    {
        var reports = new List<Exception>();
        var (before, thread) = (JsonTree.Report, Environment.CurrentManagedThreadId);
        // Report is static and tests on other threads may call it too, so only failures from this
        // thread are counted.
        JsonTree.Report = failure =>
        {
            if (Environment.CurrentManagedThreadId == thread)
                reports.Add(failure);
        };
        var tree = JsonTree.Create("word", "abc", "list", new List<string> { "x" });

        Assert.Equal(3, tree.GetFloat("word", 3));
        Assert.Equal(("word", "abc"), (reports.Single().Data["path"], reports.Single().Data["v"]));
        Assert.Empty(tree.GetSubJsonTreeList("list"));
        // A missing list is answered with a shared empty one. What a caller adds to it must not
        // show up in the next read.
        tree.GetIntList("missing").Add(1);
        Assert.Empty(tree.GetIntList("missing"));
        tree.Merge(tree);
        // One report came from the unreadable word; the other three come from the calls after it.
        Assert.Equal(4, reports.Count);
        JsonTree.Report = before;
    }

    [Fact]
    public void Lists_are_converted_and_kept_when_wished()
    {
        var tree =
            Tree(
                """{"ints": [1, 2], "a": {"mixed": ["1", 2.6, 3]}, "list": [{"ids": ["4"]}], "trees": {"x": {"n": 1}, "y": {"n": 2}}, "p": 5}""");
        tree.prototype = Tree("""{"p": [1, 2]}""");

        // A list that already has the wanted type is handed out itself, not as a copy, so changes
        // to it change the tree.
        Assert.Same(tree["ints"], tree.GetIntList("ints"));
        tree.SetObject("a.mixed", new JsonArray { 1L, 2.6, "3" });
        Assert.Equal([1, 3, 3], tree.GetIntList("a.mixed"));
        Assert.Equal([1f, 2.6f, 3f], tree.GetFloatList("a.mixed"));
        // Passing true stores the converted list in the tree, which is why the second read returns
        // the same object.
        Assert.Same(tree.GetIntList("a.mixed", true), tree.GetIntList("a.mixed"));
        Assert.Equal([4], tree.GetIntList("list.0.ids", true));
        Assert.Equal("4", tree.GetStringList("list.0.ids").Single());
        // The tree's own p is the number 5 and not a list, so the prototype's list is used.
        Assert.Equal([1, 2], tree.GetIntList("p"));
        Assert.Equal([1, 2], tree.GetSubJsonTreeList("trees").Select(item => item.GetInt("n")));
        Assert.True(JsonTree.IsEmptyIntList(tree.GetIntList("missing")));
        tree.frozen = true;
        Assert.Equal([4], tree.GetIntList("list.0.ids", true));
    }

    [Fact]
    public void Numbers_are_added_and_scaled()
    {
        var tree = JsonTree.Create("gold", 3, "wood", 10, "name", "Ada");

        // The return value is the plain sum 3 - 10 = -7, but the stored value stops at 0. The
        // later steps show it: 0 + 2 is 2, doubled 4.
        Assert.Equal(-7, tree.AddFloat("gold", -10, keepPositiveInt: true));
        tree.AddNumberic(JsonTree.Create("gold", 2, "iron", 1.5, "name", "Eve"));
        // 0.1 means ten percent more, so wood goes from 10 to 11 and is doubled to 22. Texts such
        // as name are left alone.
        tree.AddByPercent(JsonTree.Create("wood", 0.1));
        tree.EachMulNumber(2);
        Assert.Equal("""{"gold":4,"wood":22,"name":"Ada","iron":3}""", tree.ToString());
    }

    [Fact]
    public void Flat_texts_become_lists_up_to_the_first_unreadable_part()
    {
        Assert.Equal([1, 2], JsonTree.ToIntArray("1, 2,x,4"));
        Assert.Empty(JsonTree.ToIntArray(""));
        // An empty part counts as unreadable and ends a list of numbers, while a list of strings
        // just skips it.
        Assert.Equal([1.5f], JsonTree.ToFloatArray("1.5,,2"));
        Assert.Equal(["a", "b"], JsonTree.ToStringArray("a,,b"));
        // Id and count belong together, so i2 without a count is dropped; an unreadable count ends
        // the list at once.
        Assert.Equal([new ID_Count("i1", 5)], JsonTree.ToID_CountArray("i1,5,i2"));
        Assert.Empty(JsonTree.ToID_CountArray("i1,x,i2,3"));
        Assert.Equal(7, JsonTree.GetIDCountObjCount(JsonTree.Create("i1", 5, "i2", "2")));
    }

    [Fact]
    public void A_name_is_found_on_the_nearest_level_first()
    {
        // The target beside a wins over the one inside it, although a comes first in the text.
        Assert.Equal("""{"y":2}""", JsonTreeEx.GetJsonRecursive(Tree("""{"a": {"target": {"x": 1}}, "target": {"y": 2}}"""), "target")
            ?.ToString());
        Assert.Equal("""{"x":1}""", JsonTreeEx.GetJsonRecursive(Tree("""{"n": 1, "a": {"b": {"target": {"x": 1}}}}"""), "target")
            ?.ToString());

        var tree = new JsonTree { prototype = JsonTree.Create("id", 1) };
        // GetId does not look into the prototype, but GetFirstPair does.
        Assert.Null(JsonTreeEx.GetId(tree));
        Assert.Equal("id", JsonTreeEx.GetFirstPair(tree)?.Key);
    }

    /// <summary>Many random changes, on trees that share their keys, against a plain list of pairs.</summary>
    [Fact]
    public void Members_keep_their_order_through_any_change()
    {
        // The fixed seed repeats the same changes on every run, so a failure can be traced.
        var random = new Random(7);
        for (var round = 0; round < 300; round++)
        {
            var pairs = Enumerable.Range(0, random.Next(40)).Select(i => KeyValuePair.Create("k" + i, (object?)(long)i)).ToList();
            var json = "{" + string.Join(",", pairs.Select(pair => $"\"{pair.Key}\":{pair.Value}")) + "}";
            // Both trees come from the same text. Only one is changed; the other must still match
            // the text at the end.
            var (tree, sibling) = (Tree(json), Tree(json));
            for (var step = 0; step < 100; step++)
            {
                // One key in four contains a dot and a space, which the indexer and TryGetValue
                // must take literally. Numbers up to 49 against at most 39 starting members give
                // both hits and misses.
                var key = (random.Next(4) == 0 ? "other.long key " : "k") + random.Next(50);
                var place = pairs.FindIndex(pair => pair.Key == key);
                Assert.Equal(place >= 0, tree.TryGetValue(key, out _));
                if (random.Next(2) == 0)
                {
                    // Removing a pair needs key and value to match, so the current value is passed
                    // along; for an absent key the answer must be false.
                    Assert.Equal(place >= 0, tree.Remove(KeyValuePair.Create(key, tree[key])));
                    if (place >= 0)
                        pairs.RemoveAt(place);
                    continue;
                }
                tree[key] = step;
                // A replaced value keeps its place; a new key, or one removed earlier, goes to the
                // end.
                if (place >= 0)
                    pairs[place] = new(key, step);
                else
                    pairs.Add(new(key, step));
            }
            Assert.Equal(pairs, tree);
            Assert.Equal(pairs.Count, tree.Count);
            Assert.Equal(json, sibling.ToString());
        }
    }

    [Fact]
    public void A_walk_survives_changes()
    {
        var tree = Tree("""{"a": 1, "b": 2, "c": 3}""");
        var seen = "";
        // At a the walk removes b, which is then skipped, and the added aa and cc are not visited.
        foreach (var (key, _) in tree)
        {
            seen += key;
            tree.Remove("b");
            tree[key + key] = 0;
        }
        Assert.Equal("ac", seen);
        Assert.Equal("""{"a":1,"c":3,"aa":0,"cc":0}""", tree.ToString());
    }

    [Fact]
    public void Texts_are_read_on_many_threads_at_once()
    {
        var texts = Enumerable.Range(0, 50).Select(i => $$"""{"id":{{i}},"name":"n{{i}}","list":[{"x{{i % 3}}":"a\"{{i}}"},[{{i}}]]}""")
            .ToArray();
        // The texts differ in the key x0, x1 or x2 and contain escapes and nested lists, so a
        // mix-up between threads would change the text written back.
        Parallel.For(0, 2000, i =>
        {
            var text = texts[i % texts.Length];
            Assert.Equal(text, (i % 2 == 0 ? JsonTree.Parse(text) : JsonTree.Parse(Encoding.UTF8.GetBytes(text)))?.ToString());
        });
    }
}
