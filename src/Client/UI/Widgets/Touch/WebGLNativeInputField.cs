namespace Crownmere;

/// <summary>
/// Stands in for a browser's own text entry over a field. Where no browser shows the game there is none to open: a click measures
/// the field and empties it. No layout of this program uses it.
/// </summary>
public sealed class WebGLNativeInputField : Component
{
    /// <summary>The field that it serves.</summary>
    public TextInput? mInput;

    public void OnClickInput()
    {
        if (!mInput.IsAlive() || gameObject.GetComponent<Widget>() is null)
            return;
        GlobalManager.Log("OnClickInput:" + CalculateWidgetScreenBounds(gameObject));
        mInput.Value = "";
    }

    /// <summary>The widget's rectangle in pixels from the upper left corner of the window.</summary>
    public static Bounds CalculateWidgetScreenBounds(GameObject child)
    {
        var perUnit = Desktop.Pixels.X / Desktop.Size.X;
        return child.GetComponent<Widget>()!.WorldCorners.Aggregate(Bounds.None,
            (bounds, corner) => bounds.With(new Vector3(Desktop.ToWindow(corner) * perUnit, 0)));
    }
}
