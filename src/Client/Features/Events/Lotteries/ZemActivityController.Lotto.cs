namespace Crownmere;

/// <remarks>The spenders' wheel.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Lotto = "bigLottoView";

    public void BigLottoView(UIEventCallback? cb) => ActivityController.AskFor(Lotto, "ActivityAction.bigLottoView", null, cb);

    /// <summary>Turns the wheel. The callback shows what it brings, when the wheel stands still.</summary>
    public void BigLottoRoll(UIEventCallback? cb) =>
        ActivityController.AskIn(Lotto, "ActivityAction.bigLottoRoll", null, cb, "box_times", "box_diamond");

    /// <summary>Opens a chest for those who have turned it often.</summary>
    public void BigLottoBox(string index, UIEventCallback? cb) =>
        ActivityController.AskIn(Lotto, "ActivityAction.bigLottoBox", JsonTree.Create("index", index), cb, "box_reward");
}
