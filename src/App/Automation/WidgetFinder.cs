namespace Crownmere.App;

/// <summary>Finds elements of the interface by name or path, among those that show.</summary>
static class WidgetFinder
{
    /// <summary>The foremost visible element or screen whose own name, or end of path, is this.</summary>
    public static GameObject? Find(string path)
    {
        var names = path.Split('/');
        return Panel.SortPanels().SelectMany(panel => panel.Widgets).Where(widget => widget.IsVisible && Fits(widget.gameObject, names))
            .MaxBy(widget => widget.RenderQueue)?.gameObject
            ?? Panel.SortPanels().LastOrDefault(panel => panel.FinalAlpha > 0 && Fits(panel.gameObject, names))?.gameObject;
    }

    /// <summary>Where to touch an element, in design units; null while it doesn't show or something lies over it.</summary>
    public static Vector2? TouchPoint(string path)
    {
        if (Find(path) is not { } target || target.GetComponent<Widget>() is not { } widget) return null;
        var place = Desktop.ToWindow(widget.WorldCenter);
        return Touches.Under(place) is { } hit && (hit.IsInside(target) || target.IsInside(hit)) ? place : null;
    }

    static bool Fits(GameObject? at, string[] names)
    {
        for (var i = names.Length - 1; i >= 0; i--, at = at.Parent)
            if (at?.Name != names[i]) return false;
        return true;
    }
}
