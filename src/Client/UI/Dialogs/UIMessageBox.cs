namespace Crownmere;

/// <summary>The usual box. Closing it without a button counts as the last one.</summary>
public sealed class UIMessageBox : UIMessageBoxBase
{
    const float TopGap = 3;

    /// <summary>Shows a notice when it is its turn among the pop-ups.</summary>
    public static void ShowInQueue(string message) =>
        UIShowQueueMgr.instance!.ShowUI("MessageBox", JsonTree.Create("mode", MessageBoxMode.OK, "msg", message, "tip", "word_prompt"));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        PlaceMessage(xLabel("Message")!);
    }

    protected override int DefaultIndex(int buttons) => buttons;

    /// <summary>What fits stands in the middle, what is too long begins at the top.</summary>
    static void PlaceMessage(Label label)
    {
        var (width, height) = (label.Width, label.Height);
        var room = label.gameObject.Parent!.GetComponent<Panel>()!.BaseClipRegion.W;
        var fits = height <= room;
        label.Align = fits ? 0.5f : 0;
        (label.Pivot, label.gameObject.LocalPosition) =
            fits ? (Pivot.Center, Vector3.Zero) : (Pivot.TopLeft, new(-width / 2f, room / 2 - TopGap, 0));
    }
}
