namespace Crownmere.Tests;

/// <summary>A screen with one shared part, called "it".</summary>
public abstract class BoxTest : ScreenTest
{
    protected GameObject Show(string part)
    {
        Layouts.Add("BoxUI", $"""<screen name="BoxUI" class="XUI"><box name="room" size="600 600">{part}</box></screen>""");
        // Screens are built anew one frame after their layout has changed.
        Step();
        return Open("BoxUI");
    }

    protected (GameObject Screen, T It) Show<T>(string part) where T : Component
    {
        var screen = Show(part);
        return (screen, screen.GetWidget<T>("it"));
    }

    protected static string SpriteOf(GameObject at, string path) => at.Find(path)!.GetComponent<Sprite>()!.SpriteName;

    /// <summary>What shows at a path below an object: a label's text, else "shown"; empty when nothing does.</summary>
    protected static string Shown(GameObject at, string path) =>
        at.Find(path) is not { Active: true } part ? "" : part.GetComponent<Label>()?.Text ?? "shown";
}
