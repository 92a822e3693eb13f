namespace Crownmere;

/// <summary>Nightfall: lures that call a lair near the city, and what they are made of.</summary>
public sealed class UIDarknessActivity : XUI
{
    public UIDarknessActivity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    internal static JsonTree Recipes => ConfigManager.GetTable("item_compose");

    public static void Show() => UIMgr.instance.ShowUI("DarknessActivityUI");

    /// <summary>Uses a lure and goes to see the lair. Only a rally beats it, so a lord who can't call one keeps the lure.</summary>
    public static void Lure(string id)
    {
        if (UIWorldRallySelectTime.CanCall())
            Activities.RequestCallActivityLair(id, static info =>
            {
                foreach (var screen in (ReadOnlySpan<string>)["DarknessActivityUI", "ActivityDateUI", "PacketUI", "OtherUI"])
                    UIMgr.instance.CloseUI(screen);
                UIWorldMap.ShowAndMove(info.GetInt("pos.x"), info.GetInt("pos.y"), k: info.GetInt("pos.k"));
            });
    }

    public override void OnStart() => RefreshOn("bagView.item_list");

    /// <summary>How many can be made of what the player has.</summary>
    internal static long Composable(JsonTree needs, Func<string, long> owned) =>
        needs.GetKeys().Select(item => owned(item) / Math.Max(1, needs.GetInt64(item))).DefaultIfEmpty(999999).Min();

    protected override void Refresh() => xWidget<XList>("list").Fill(Recipes.GetKeys(), static (cell, id) =>
    {
        var (needs, owned) = (Recipes.GetSubJsonTree(id)!, Bag.GetItemCount(id));
        cell.GetWidget<XZemViewBox>("item3").SetItem(id, Composable(needs, static item => Bag.GetItemCount(item)));
        cell.GetWidget<Label>("item_name3").SetText(ZemItemController.GetItemName(id));
        cell.GetWidget<Label>("existing_count").SetText($"{Localization.Get("lure_owned")}: {XUtil.ToFormatString(owned, 1)}");
        ShowNeeds(cell, needs, 1);
        cell.GetWidget<Button>("btn_use").IsEnabled = owned > 0;
        cell.GetElement("btn_use").SetPossible(owned > 0);
        cell.GetWidget<Button>("btn_use").SetListener(_ => Lure(id));
        cell.GetWidget<Button>("btn_merge").SetListener(_ => UIDarknessActivityMerge.Show(id));
    });

    internal static void ShowNeeds(GameObject at, JsonTree needs, int times)
    {
        for (var i = 1; i <= 2; i++)
        {
            var need = needs.GetKeys().ElementAtOrDefault(i - 1);
            at.GetElement($"item{i}").SetActive(need is not null);
            if (need is not null)
                at.GetWidget<Cost>($"item{i}").Show(need, needs.GetInt64(need) * times);
        }
    }
}
