namespace Crownmere;

/// <remarks>Boons: items that help the whole city for a time. Of some only one can be at work.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>Uses a boon. When it would end another one, the player is asked.</summary>
    public void UseIncreaseItem(string itemId) => City.MainCityIncreaseView(info =>
    {
        var running = GetSameTypeBuff(itemId, info.GetTree("buff_info"));
        AskIfItHelps(itemId, () => AskPrisoners(itemId, () => UseIncreaseItem(running, itemId)));
    });

    /// <param name="tempId">The boon that it ends, if that still runs; empty for none.</param>
    public void UseIncreaseItem(string tempId, string itemId)
    {
        if (tempId == "" || Player.GetInt($"mainCityBuff.buff_info.{tempId}.endTime", int.MaxValue) <= Now)
            Use();
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get(
                BoonRules.GoesOn(Tables, tempId, itemId) ? "boon_goes_on" : "increase_limit_2", GetItemName(tempId), GetItemName(itemId)), Use);

        void Use() => City.UseMainCityBuff(itemId, _ =>
        {
            UIMgr.instance.ShowMessage("event_item_success");
            UIMgr.instance.OnEvent("CastleBuildingIncreaseUI", "UpdateUI");
        });
    }

    /// <summary>Nothing protects a city on the land of a wonder. Whoever lives there is asked before he buys a truce or uses one.</summary>
    public static void AskIfItHelps(string itemId, Action then)
    {
        if (TypeOf(itemId) == enItemType.KINGDOM_BUFF_SHIELD && Buffs.IsOnWondersLand)
            UIMgr.instance.ShowOKCancelMessageBox("truce_not_here", Agreement.AfterQuestion(then));
        else
            then();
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
    public static string GetSameTypeBuff(string item_Id, JsonTree buffInfo) =>
        buffInfo.GetKeys().Find(running => BoonRules.AreRivals(Tables, running, item_Id)) ?? "";
}
