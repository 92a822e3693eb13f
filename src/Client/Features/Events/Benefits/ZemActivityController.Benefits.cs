namespace Crownmere;

/// <remarks>The boxes of plenty.</remarks>
public sealed partial class ZemActivityController
{
    internal static EventView BenefitsBoxes { get; } = new("WELFARE_BOX", "benefitsBoxView", "FeedAction.benefitsBoxView");

    public void BenefitsBoxView(UIEventCallback? cb) => BenefitsBoxes.Fetch(cb);

    /// <summary>Uses a ticket on the boxes.</summary>
    public void BenefitsBoxLevel(UIEventCallback? cb) => Ask("FeedAction.benefitsBoxLevel", null, cb);

    /// <summary>Puts the boxes that were earned into the bag.</summary>
    public void GetBenefitsBox(UIEventCallback? cb) => Gain("FeedAction.getBenefitsBox", null, cb);

    /// <summary>Collects the reward of a task.</summary>
    public void GetBenefitsEvent(string index, UIEventCallback? cb) =>
        Ask("FeedAction.getBenefitsEvent", JsonTree.Create("index", index), cb);
}
