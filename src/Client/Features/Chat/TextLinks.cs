namespace Crownmere;

/// <summary>Follows links in texts. A link is "event:", a command and what it needs, such as "event:KINGDOM_POS,1,250,311".</summary>
public static class TextLinks
{
    /// <summary>Runs the command of the link under the finger, if there is one and the screen knows it.</summary>
    /// <param name="commands">Each gets what stands behind the command's name.</param>
    public static void Follow(Label label, IReadOnlyDictionary<string, Action<List<string>>> commands)
    {
        if (label.LinkAt(Touches.Current.World)?.Split(':') is not [_, var action, ..])
            return;
        var parts = action.Trim().Split(',');
        if (commands.TryGetValue(parts[0], out var run))
            run([.. parts[1..]]);
    }

    /// <summary>For links that lead to a place on the map; one without a place leads nowhere.</summary>
    public static Action<List<string>> ToPlace(Action<MapPlace> go) => arguments =>
    {
        var numbers = arguments.ConvertAll(static text => int.TryParse(text, out var number) ? number : -1);
        if (numbers is [>= 0 and var k, >= 0 and var x, >= 0 and var y, ..])
            go(new(k, x, y));
    };
}
