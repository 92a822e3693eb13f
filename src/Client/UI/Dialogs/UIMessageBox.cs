namespace Crownmere;

/// <summary>The usual box. Closing it without a button counts as the last one.</summary>
public sealed class UIMessageBox : UIMessageBoxBase
{
    const float OneLine = 30, TopGap = 3;

    /// <summary>Shows a notice when it is its turn among the pop-ups.</summary>
    public static void ShowInQueue(string message) =>
        UIShowQueueMgr.instance!.ShowUI("MessageBox", JsonTree.Create("mode", MessageBoxMode.OK, "msg", message, "tip", "word_prompt"));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        PlaceMessage(xLabel("Message")!);
    }

    protected override int DefaultIndex(int buttons) => buttons;

    /// <summary>One line stands in the middle, several begin at the left, and what is too long at the top.</summary>
    static void PlaceMessage(Label label)
    {
        var (width, height) = (label.Width, label.Height);
        var room = label.gameObject.Parent!.GetComponent<Panel>()!.BaseClipRegion.W;
        (label.Pivot, label.gameObject.LocalPosition) = height <= OneLine ? (Pivot.Center, Vector3.Zero)
            : height <= room ? (Pivot.Left, new(-width / 2f, 0, 0))
            : (Pivot.TopLeft, new Vector3(-width / 2f, room / 2 - TopGap, 0));
    }
}
