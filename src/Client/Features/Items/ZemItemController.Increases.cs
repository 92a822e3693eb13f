namespace Crownmere;

/// <remarks>Boons: items that help the whole city for a time. Of some only one can be at work.</remarks>
public sealed partial class ZemItemController
{
    const string ArmyKind = "increase2";

    /// <summary>Uses a boon. When it would end another one, the player is asked.</summary>
    /// <param name="onlyCheckName">Only boons of the same name end each other.</param>
    public void UseIncreaseItem(string itemId, bool onlyCheckName) =>
        City.MainCityIncreaseView(info =>
        {
            var running = GetSameTypeBuff(itemId, info.GetSubJsonTree("buff_info"), onlyCheckName);
            AskPrisoners(itemId, () => UseIncreaseItem(running, itemId));
        });

    /// <param name="tempId">The boon that it ends; empty for none.</param>
    public void UseIncreaseItem(string tempId, string itemId)
    {
        if (tempId == "")
            Use();
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("increase_limit_2", GetItemName(tempId), GetItemName(itemId)), Use);

        void Use() => City.UseMainCityBuff(itemId, _ =>
        {
            UIMgr.instance.ShowMessage("event_item_success");
            UIMgr.instance.OnEvent("CastleBuildingIncreaseUI", "UpdateUI");
        });
    }

    /// <summary>A truce sets prisoners free, so whoever holds some is asked first.</summary>
    public void AskPrisoners(string itemId, Action then)
    {
        if (TypeOf(itemId) == enItemType.KINGDOM_BUFF_SHIELD && Player.GetInt("jail_num") > 0)
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_1_5", then);
        else
            then();
    }

    /// <summary>The boon at work that an item would end; empty for none.</summary>
    public string GetSameTypeBuff(string item_Id, JsonTree? buffInfo, bool onlyCheckName)
    {
        if (buffInfo is null)
            return "";
        var increases = Items;
        if (increases.GetTolVarIncreaseData(item_Id) is not { } increase)
        {
            GlobalManager.LogException(new KeyNotFoundException("item not fount:" + item_Id)); // sic
            return "";
        }
        var running = buffInfo.GetKeys();
        var rival = onlyCheckName || increase.GetString("type_key") != ArmyKind ? null
            : running.Find(id => increases.GetTolVarIncreaseType(id) == ArmyKind);
        return rival ?? running.Find(id => Prefix(id) == Prefix(item_Id)) ?? "";
    }

    /// <summary>Boons of one name begin alike: the letters before the first "_".</summary>
    static string Prefix(string id) => id.Split('_')[0];
}
