namespace Crownmere;

/// <summary>Fills the boxes of strips and lists in which children stand: the part "child_slot".</summary>
static class ChildSlot
{
    /// <summary>A child with its level.</summary>
    /// <param name="trainings">What its red dot counts; none hides it.</param>
    public static void Show(GameObject slot, JsonTree child, int trainings = 0)
    {
        Clear(slot, BuildingStars.Level(child.GetInt("Level")));
        slot.GetWidget<Sprite>("icon").SetSpriteName(LoverController.PortraitOfChild(child));
        slot.GetElement("point").SetActive(trainings > 0);
        slot.GetWidget<Label>("point/Label").SetInt(trainings);
    }

    /// <summary>A bed in which nobody lies, or one that is still to be bought.</summary>
    public static void ShowBed(GameObject slot, bool isForSale)
    {
        Clear(slot, isForSale ? "" : Localization.Get("child_3"));
        slot.GetWidget<Sprite>("icon").SetSpriteName("child_bed");
        foreach (var part in (ReadOnlySpan<string>)["icon", "lvBg", "Label"])
            slot.GetElement(part).SetActive(!isForSale);
        slot.GetElement("add").SetActive(isForSale);
        slot.GetElement("point").SetActive(false);
    }

    static void Clear(GameObject slot, string label)
    {
        slot.GetWidget<Label>("Label").SetText(label);
        foreach (var part in (ReadOnlySpan<string>)["icon", "lvBg", "Label"])
            slot.GetElement(part).SetActive(true);
        foreach (var part in (ReadOnlySpan<string>)["add", "tips"])
            slot.GetElement(part).SetActive(false);
    }
}
