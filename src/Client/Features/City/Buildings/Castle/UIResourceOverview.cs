/*
 * Shows one row for each of PurseRules.Goods with the amount held, the protected amount and the
 * storage limit. ShowUI opens the screen only when the storage limit data has arrived. UpdateUI
 * redraws all rows, whether a watched part of the player's data changes or a row's countdown ends.
 */
namespace Crownmere;

/// <summary>What the player has of each resource, what his warehouse can store and what robbers can't take.</summary>
public sealed class UIResourceOverview : XUI
{
    public UIResourceOverview() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => City.GetResourceStorageLimitData(static info => UIMgr.instance.ShowUI("ResourceOverviewUI", info), 0);

    public override void OnStart() => RefreshOn("user_info.score", "update_buff", "maincity.building_list");

    public void UpdateUI() => xWidget<XList>("xlist").Fill(PurseRules.Goods, (row, id) =>
    {
        var (held, limit) = (City.SelfRes.GetInt64(id), City.GetResStorageLimit(id));
        row.GetWidget<Sprite>("icon").SetSpriteName(id);
        row.GetWidget<Label>("name").SetTextKey("item_name_" + id);
        row.GetWidget<Label>("lab_have").SetText(XUtil.ToFormatString(held, 1));
        row.GetWidget<Label>("lab_protect_limit").SetText(XUtil.ToFormatString(City.GetResLimit(id), 1));
        // Only an amount above the limit counts as too much: with a limit of 1,000, holding 1,200
        // tints the limit and hides btn_add below, while holding exactly 1,000 does neither.
        row.GetWidget<Label>("lab_storage_limit").SetText((held > limit ? Tints.Worse : "") + XUtil.ToFormatString(limit, 1));
        var add = row.GetElement("btn_add");
        add.SetActive(held <= limit);
        add.SetListener(_ => UIUseResourceItems.ShowUI(id, 0, showStorageLimit: true));

        // The stored value is an end time, so the difference is the seconds left; at zero or less
        // the countdown stays hidden.
        var left = Player.GetInt("resource_storage_time." + id) - Now;
        var countdown = row.GetElement("lab_exceed");
        countdown.SetActive(left > 0);
        if (left > 0 && countdown.GetComponent<XCountdown>() is { } time)
        {
            time.stringFormatStr = Localization.Get("res_storage_limit");
            // Running out calls UpdateUI, which finds no time left and hides the countdown.
            time.StartCountdown(left, UpdateUI);
        }
    });

    protected override void Refresh() => UpdateUI();
}
