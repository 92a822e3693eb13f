using SkiaSharp;

namespace Crownmere;

/// <remarks>Pictures of figures for those who work on the game.</remarks>
public partial class XModelPreviewer
{
    /// <summary>Saves the figure that shows as "NAME.png" in a folder. Without a figure or a window nothing is written.</summary>
    public void SavePng(string folder)
    {
        if (m_figure is null || Photos.Take is not { } take)
            return;
        var list = new DrawList();
        list.Add(m_scene, DrawList.NoClip);
        using var picture = take(list, m_scene.Box);
        using var file = File.Create(Path.Combine(folder, Path.GetFileName(m_request.Path) + ".png"));
        picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
    }
}
