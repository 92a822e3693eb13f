/*
 * Checks the texts that float over a unit's bar: each test adds them through a FlowTextController,
 * runs some frames and then measures the labels that stand in the HUD. The constructor builds one
 * HUD widget whose controller the steps of a test share. Text finds a label again by its words, so
 * the words within a test have to differ.
 */
namespace Crownmere.Tests;

public sealed class FlowTextTests : ViewTest
{
    readonly FlowTextController m_flow;

    public FlowTextTests() => m_flow = AddUnit();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Older_texts_make_room_for_newer_ones_and_all_end(bool isFromNeighbour)
    {
        m_flow.AddText("-1", "flow_dmg", "", 24, 0);
        Run(3);
        (isFromNeighbour ? AddUnit() : m_flow).AddText("-2", "flow_dmg", "red", 24, 0);
        // The last argument holds this text back: six frames later its scale is still below 0.01.
        m_flow.AddText("-3", "flow_dmg", "red", 24, 0.5f);
        Run(6);

        var (old, young, waiting) = (Text("-1"), Text("-2"), Text("-3"));
        // Positions are centres, so texts 20 and 24 high need at least 22 between them; 0.1 is
        // left for rounding.
        Assert.True(old.LocalPosition.Y - young.LocalPosition.Y >= (High(old) + High(young)) / 2 - 0.1f);
        Assert.True(waiting.LocalScale.X < 0.01f);
        // Both sides get full alpha, so fading can't spoil the comparison.
        Assert.Equal(XColorTable.NameToColor("red") with { A = 1 }, Label(young).Color with { A = 1 });
        Run(60);
        Assert.False(m_flow.HaveFlowVisible);

        // What was used waits for the next text.
        m_flow.AddText("-4", "flow_dmg", "", 24, 0);
        Assert.Same(old, Text("-4"));
    }

    [Fact]
    public void Texts_go_with_their_bars()
    {
        m_flow.AddText("-1", "flow_dmg", "", 24, 0);
        m_flow.gameObject.SetActive(false);
        m_flow.AddText("-2", "flow_dmg", "", 24, 0);
        Assert.False(m_flow.HaveFlowVisible);
    }

    [Fact]
    public void Long_words_over_a_fighter_at_the_edge_stay_in_the_picture()
    {
        const string Words = "Out of the Shadows interrupted";
        // The bar sits 20 units inside the right edge, so centred words of this length would run
        // out of the picture.
        m_flow.gameObject.Parent!.Position = UIMgr.uiRoot.ToWorld(new(Desktop.Size.X / 2 - 20, 0, 0));
        m_flow.AddText(Words, "flow_dmg", "", 24, 0);
        Run(20);
        var text = Text(Words);
        Assert.InRange(text.LocalPosition.X + Label(text).Block.Width * text.LocalScale.X / 2, 0, Desktop.Size.X / 2 + 0.1f);
    }

    [Fact]
    public void Texts_stay_where_the_blow_fell_while_the_camera_goes_on()
    {
        var (unit, camera) = (new GameObject("unit"), GlobalManager.mainCamera.gameObject);
        (unit.Position, camera.Position, camera.Rotation) = (new(0, 1, 10), Vector3.Zero, Quaternion.Identity);
        m_flow.gameObject.GetComponentInParent<UIFollowTarget>()!.target = unit;
        Run(1);
        m_flow.AddText("-1", "flow_dmg", "", 24, 0);
        Run(2);
        var before = Text("-1").LocalPosition.X;
        camera.Position += Vector3.UnitX;
        Run(2);
        var (seen, text) = (m_flow.gameObject.Position.X, Text("-1"));
        // The camera moves right, so the place of the blow moves left on the screen, and the text
        // has to follow it.
        Assert.True(text.LocalPosition.X < before - 10);
        Assert.Equal(seen, text.Position.X, 3);
    }

    static FlowTextController AddUnit() =>
        XStyleMgr.AddWidget(GlobalManager.hudRoot, "Hud")!.GetComponentInChildren<FlowTextController>()!;

    /// <summary>
    /// Single fails on a missing or doubled text; the label's parent is what carries position and
    /// scale.
    /// </summary>
    static GameObject Text(string text) =>
        GlobalManager.hudRoot.GetComponentsInChildren<Label>().Single(label => label.Text == text).gameObject.Parent!;

    static float High(GameObject text) => Label(text).Block.Height * text.LocalScale.Y;

    static Label Label(GameObject text) => text.GetComponentInChildren<Label>()!;
}
