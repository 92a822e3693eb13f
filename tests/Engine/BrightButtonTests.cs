/*
 * Checks colours that depend on what lies around or happens to an object: the ink on a golden
 * button, and the shade of something pressed. Each test builds a small tree under a panel and
 * draws it into m_list. The first reads inks from Painter, which serves as Bakery.Current and
 * notes the colour of each text it is asked for; the second steps the world and reads a vertex
 * colour. World and Bakery.Current are shared, so they are set up before each test and cleared
 * after it.
 */
using SkiaSharp;

namespace Crownmere.Tests.Engine;

[Collection("World")]
public sealed class BrightButtonTests : IDisposable
{
    readonly Painter m_painter = new();
    readonly DrawList m_list = new();

    public BrightButtonTests()
    {
        World.Reset();
        Bakery.Current = m_painter;
    }

    public void Dispose()
    {
        Bakery.Current = null;
        World.Reset();
    }

    /// <summary>A button turns golden when it costs diamonds. What hangs below it stands on the land behind.</summary>
    [Fact]
    public void Letters_turn_dark_on_a_golden_button_and_light_again_on_another()
    {
        var root = new GameObject("root");
        root.AddComponent<RootScaler>();
        root.AddComponent<Panel>();
        var button = new GameObject("button", root).AddComponent<Sprite>();
        (button.SpriteName, button.Width, button.Height) = ("button_teal", 200, 60);
        // The button is 60 high, so the label at 0 lies on it and the one at -50 lies beneath its
        // lower edge at -30.
        foreach (var (text, y) in new[] { ("on", 0), ("below", -50) })
        {
            var label = new GameObject(text, button.gameObject) { LocalPosition = new(0, y, 0) }.AddComponent<Label>();
            (label.Style, label.Text) = (TextStyles.Find("button"), text);
        }
        Assert.Equal((Palette.Vellum, Palette.Vellum), Draw());
        button.SpriteName = "button_amber";
        Assert.Equal((Palette.Ink, Palette.Vellum), Draw());
        button.SpriteName = "button_teal";
        Assert.Equal((Palette.Vellum, Palette.Vellum), Draw());
    }

    /// <summary>Portraits and names have no other face to show that they have felt the finger, nor have rows under an empty area.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_finger_presses_is_darker_until_it_takes_the_next_click(bool isUnderArea)
    {
        Desktop.Resize(640, 1138);
        var root = new GameObject("root");
        root.AddComponent<RootScaler>();
        root.AddComponent<Panel>();
        var portrait = new GameObject("portrait", root).AddComponent<Sprite>();
        (portrait.SpriteName, portrait.Width, portrait.Height) = ("panel", 80, 80);
        var touched = portrait.gameObject;
        // Here the area takes the click, not the portrait, yet the portrait above it in the tree
        // has to darken.
        if (isUnderArea)
        {
            var area = (touched = new("area", touched)).AddComponent<Widget>();
            (area.Width, area.Height) = (80, 80);
        }
        Listener.Get(touched).Click = static _ => LastClick.Finish();
        var light = Shade(0);
        Touches.Down(0, 320, 569);
        Assert.True(Shade(0) < light);
        Touches.Up(0, 320, 569);
        Assert.True(Shade(0) < light);
        // Shade(20) runs 21 steps of 0.02, so 0.42 seconds go by before the portrait has to be
        // light again.
        Assert.Equal(light, Shade(20));

        uint Shade(int frames)
        {
            for (var i = 0; i <= frames; i++) World.Step(0.02f);
            Panel.DrawAll(m_list);
            return m_list.Vertices[0].Color & 0xFF;
        }
    }

    (SKColor On, SKColor Below) Draw()
    {
        Panel.DrawAll(m_list);
        return (m_painter.Inks["on"], m_painter.Inks["below"]);
    }

    sealed class Painter : Bakery
    {
        public Dictionary<string, SKColor> Inks { get; } = [];

        public override float Scale { get; set; } = 1;

        public override int Version => 0;

        public override Region? Find(Picture picture, bool urgent = false)
        {
            // A text that isn't asked for again keeps its colour from an earlier draw.
            if (picture is TextPicture text) Inks[text.Settings.Text] = text.Settings.Color;
            return new(0, 0, 0, 1, 1, picture.Margin, new(0, 0, 1, 1));
        }
    }
}
