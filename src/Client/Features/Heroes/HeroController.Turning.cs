namespace Crownmere;

/// <remarks>What heroes become by rarer means: awake, or beginners again; and what items turn into for them.</remarks>
public sealed partial class HeroController
{
    /// <summary>Makes items out of others.</summary>
    public void MilitaryCombine(string item_id, int num_item, UIEventCallback? cb) =>
        Ask("HeroAction.militaryCombine", JsonTree.Create("item_id", item_id, "num_item", num_item), reply =>
        {
            Bag.AddItemData(item_id, num_item);
            var recipe = ConfigManager.GetRow("hero_mr", item_id).GetTree("need_item");
            foreach (var item in recipe.GetKeys())
                Bag.RemoveItemData(item, recipe.GetInt(item) * num_item);
            cb?.Invoke(reply);
        });

    /// <summary>Turns items that suit any hero into the soul stones of one.</summary>
    /// <param name="id">What is given.</param>
    /// <param name="num">How many.</param>
    /// <param name="item_id">The soul stone.</param>
    /// <param name="cb">What follows.</param>
    /// <param name="show_message">Tells the player how it went.</param>
    public void HerosExchang(string id, int num, string item_id, UIEventCallback? cb, bool show_message) // sic
    {
        var obstacle = num <= 0 ? Localization.Get("mail_function_365", Localization.Get("item_name_" + id))
            : GetHeroByStoneId(item_id) is null ? "word_locked" : null;
        if (obstacle is null)
            Ask("HeroAction.herosExchang", JsonTree.Create("id", id, "num", num, "item_id", item_id), reply =>
            {
                Tell("msg_exchange_suc");
                cb?.Invoke(reply);
            });
        else
            Tell(obstacle);

        void Tell(string text)
        {
            if (show_message)
                UIMgr.instance.ShowMessage(text);
        }
    }

    /// <summary>Wakes what sleeps in a hero, one level further.</summary>
    public void SetHeroAwakeUp(string hero_id, UIEventCallback? cb) =>
        Ask("HeroAction.setHeroAwakeUp", JsonTree.Create("hero_id", hero_id), reply =>
        {
            var changes = new JsonTree { [$"{Roster}.{hero_id}.awake_lv"] = reply.GetInt("awake_lv") };
            if (reply.GetInt("hero_sword") is > 0 and var sword)
                SetHeroSwordToJsonTree(hero_id, sword, changes);
            Player.UpdatePropertySet(changes);
            gameObject.FireEvent(CommonEventName.Hero_Awake_Up, JsonTree.Create("heroId", hero_id));
            cb?.Invoke(reply);
        });

    /// <summary>Lets a hero forget all levels. What they cost comes back, and so does his gear.</summary>
    public void reqResetHeroLv(string heroId, UIEventCallback? cb) => // sic
        Ask("HeroAction.resetHeroLv", JsonTree.Create("heroId", heroId), reply =>
        {
            WeakGuideManager.lastResetHero = 1;
            SetHeroLv(heroId, reply.GetInt("lv"), reply.GetInt("sword"));
            LearnDoor(reply);
            Bag.UpdateHeroEquip(reply.GetSubJsonTree("hero_equip_new"));
            Player.UpdatePropertySet(new() { [$"{Roster}.{heroId}.military"] = new JsonTree() });
            Guide.SetHeroRedPointOpenState(heroId, false);
            RequestHeroViewData(_ => cb?.Invoke(reply));
        });

    /// <summary>Asks for a hero's record alone.</summary>
    public void RequestHeroInfo(string hero_idu, UIEventCallback? cb) =>
        Ask("HeroAction.heroInfo", JsonTree.Create("hero_idu", hero_idu), cb);

    /// <summary>Takes over a higher military rank: his gear goes, and the rank may open one more skill.</summary>
    public void MilitaryUpgrade(string heroIdu, int militaryLv, int sword)
    {
        SetHeroSword(heroIdu, sword);
        if (GetHeroServerDataByID(heroIdu) is not { } hero)
            return;
        var changes = new JsonTree { [$"{Roster}.{heroIdu}.military"] = null, [$"{Roster}.{heroIdu}.military_lv"] = militaryLv };
        if (GetUnlockSkill(heroIdu, hero.GetInt("star"), militaryLv, hero.GetInt("quality")) is { Length: > 0 } skill)
            changes[$"{Roster}.{heroIdu}.skills.{skill}"] = hero.GetInt("lv");
        Player.UpdatePropertySet(changes);
    }
}
