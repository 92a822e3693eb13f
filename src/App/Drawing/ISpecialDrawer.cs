namespace Crownmere.App;

/// <summary>
/// Draws one kind of thing that isn't made of quads, such as a scene with figures. It finds the usual state of Raylib, the
/// whole window as viewport and only the clip open for drawing; what it changes beyond depth, culling and blending it puts back.
/// </summary>
interface ISpecialDrawer
{
    void Draw(object thing, View view, SKRectI clip);
}
