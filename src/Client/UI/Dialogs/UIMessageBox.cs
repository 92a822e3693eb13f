namespace Crownmere;

/// <summary>The usual box. Closing it without a button counts as the last one.</summary>
public sealed class UIMessageBox : UIMessageBoxBase
{
    const float TopGap = 3;
    const int ShortHeight = 80;

    /// <summary>Shows a notice when it is its turn among the pop-ups.</summary>
    public static void ShowInQueue(string message, Action? then = null) =>
        ShowInQueue(MessageBoxMode.OK, message, "word_prompt", _ => then?.Invoke());

    /// <summary>
    /// Asks a question when it is its turn among the pop-ups. Each has its own turn and its own answer, but nobody is asked the same twice
    /// in a row.
    /// </summary>
    public static void ShowInQueue(MessageBoxMode mode, string message, string title, UIEventCallback answer) =>
        UIShowQueueMgr.instance!.ShowUI("MessageBox",
            JsonTree.Create("mode", mode, "msg", message, "tip", title, "callback", answer, Queued, true), about: message);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        PlaceMessage(xLabel("Message"));
    }

    protected override int DefaultIndex(int buttons) => buttons;

    /// <summary>The box fits its message. A short one stands in the middle, one that is too long begins at the top.</summary>
    void PlaceMessage(Label label)
    {
        var view = label.gameObject.GetComponentInParent<ScrollView>()!;
        topFrame!.FitTo(view, label.Height, LeastHeight);
        var clip = view.Panel.FinalClipRegion;
        label.Align = label.Height <= ShortHeight ? 0.5f : 0;
        (label.Pivot, label.gameObject.LocalPosition) = label.Height <= clip.W
            ? (Pivot.Center, new Vector3(clip.X, clip.Y, 0))
            : (Pivot.TopLeft, new Vector3(clip.X - label.Width / 2f, clip.Y + clip.W / 2 - TopGap, 0));
    }
}
