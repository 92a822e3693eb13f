namespace Crownmere.Tests;

public sealed class JsonTreeTests
{
    static JsonTree Tree(string json) => JsonTree.Parse(json) ?? throw new FormatException(json);

    [Fact]
    public void Paths_lead_through_trees_and_mixed_lists()
    {
        var tree = Tree("""{"a": {"b": 1, "": {"c": 4}}, "list": [{"x": 1}, {"x": 2}], "numbers": [7, 8]}""");

        Assert.Equal(1, tree.GetInt("a.b"));
        Assert.Equal(7, tree.GetInt("a.c", 7));
        Assert.Equal(4, tree.GetInt("a..c"));
        Assert.Equal("""{"b":1,"":{"c":4}}""", tree.GetString("a"));
        Assert.Equal(2, tree.GetInt("list.1.x"));
        Assert.Equal([0, 0, 0, 0], new[] { "list.2.x", "list.-1.x", "numbers.0", "a.b.c" }.Select(path => tree.GetInt(path)));

        tree.SetInt("a.b", 2, onekey: true);
        Assert.Equal(2, tree.GetInt("a.b"));
        Assert.Equal(1, tree.GetSubJsonTree("a")!.GetInt("b"));
    }

    [Fact]
    public void A_prototype_answers_for_what_a_tree_lacks()
    {
        var far = Tree("""{"q": 3}""");
        var near = Tree("""{"p": 2, "own": 9, "a": {"b": 1}}""");
        var tree = Tree("""{"own": 1}""");
        (tree.prototype, near.prototype) = (near, far);
        tree.prototype = tree;

        Assert.Equal([3, 2, 1], new[] { "q", "p", "own" }.Select(path => tree.GetInt(path)));
        Assert.Equal(["own", "p", "a"], tree.GetKeys());
        Assert.Equal(["own"], tree.GetKeysArray());
        Assert.True(tree.ContainsKey("q"));
        Assert.False(tree.HaveOwnValue("q"));

        tree.SetInt("a.c", 2);
        Assert.Equal(2, near.GetInt("a.c"));
        Assert.Equal(["own"], tree.GetKeysArray());
    }

    [Fact]
    public void Writing_makes_the_way_and_removing_does_not()
    {
        var tree = JsonTree.Create("k", 1, "k", 2, "x.y", 1, "a", 5, "left over");
        tree.SetInt("a.b", 1);
        Assert.Equal("""{"k":2,"x":{"y":1},"a":{"b":1}}""", tree.ToString());

        Assert.False(tree.Remove("k.missing"));
        Assert.False(tree.Remove("none.missing"));
        Assert.True(tree.Remove("x.y"));
        Assert.Equal("""{"k":2,"x":{},"a":{"b":1}}""", tree.ToString());
    }
}
