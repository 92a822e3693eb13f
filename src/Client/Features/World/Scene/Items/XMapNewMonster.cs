/*
 * Shows one of three parts of the same item, chosen by info.type: 2 is a rescue, 19 a monster for
 * alliances, and other types are plain monsters. SetItem switches the parts and hands the record
 * to UpdateRescue or UpdateMonster. Both compare its id with npcId, the one drawn before, and
 * start animations only when it differs. Taps on the rescue icon and on the kingdom's badge end in
 * OnRescue.
 */
namespace Crownmere;

/// <summary>A monster of an event, somebody whom one player may rescue, or a monster for a whole alliance.</summary>
public sealed class XMapNewMonster : XMapItem
{
    const int Rescue = 2, ForAlliances = 19;

    string npcId = "";

    public override void SetItem(JsonTree? data)
    {
        // Hidden first, because UpdateRescue shows it again only for some records; otherwise the
        // badge of an earlier one could stay.
        xSubObject("kingdomTaskItem").SetActive(false);
        xWidget<Sprite>("monster").SetListener(_ => UIWorldMap.OpenCell(data));
        xButton("rescueIcon").SetListener(_ => OnRescue(data));
        if (data is null)
            return;
        var (id, type) = (data.GetString("info.npcId"), data.GetInt("info.type"));
        xSubObject("monsterItem").SetActive(type is not (Rescue or ForAlliances));
        xSubObject("rescueItem").SetActive(type == Rescue);
        xSubObject("unionMonsterItem").SetActive(type == ForAlliances);
        if (type == Rescue)
            UpdateRescue(id, data);
        else
            UpdateMonster(id, data.GetString("lv", "1"));
        // Written last, since the update methods need the previous id. Set any earlier, it would
        // equal the new one and no animation would change.
        npcId = id;
    }

    void UpdateMonster(string id, string lv)
    {
        if (id != npcId && id != "" && WorldController.GetNewMonsterCfg(id) is { } row)
        {
            var (themed, usual) = (row.GetString("hot_res_path"), row.GetString("res_path"));
            // The themed picture counts only if its first frame exists: with paths "a" and "b" the
            // prefix is "a_stand_" when "a_stand_01" is found, else "b_stand_".
            var stem = row.GetInt("theme_npc") == 1 && XStyleMgr.CheckSpriteName(themed + "_stand_01") ? themed : usual;
            Play("monster", stem + "_stand_");
            xWidget<Sprite>("monster").Flip = GlobalManager.random.Next(0, 2) == 0 ? Flip.Horizontally : Flip.None;
        }
        xLabel("lv").SetText(lv);
    }

    void UpdateRescue(string id, JsonTree data)
    {
        if (id != npcId && id != "" && WorldController.GetNewMonsterCfg(id)?.GetString("res_path") is { } stem)
        {
            Play("rescueAnim", stem + "_stand_");
            Play("rescueFx", stem + "_fx_");
        }
        // Escaped, so that the label shows markup in a lord's name as plain text.
        xLabel("rescuer").SetText($"{Localization.Get("Maincity_124")}: {Markup.Escape(data.GetString("uN"))}");
        xSubObject("rescueHint").SetActive(false);

        // Those of an event of the kingdom say how much they are worth.
        var task = JsonTree.Parse(data.GetString("info.extra"))?.GetString("id") ?? "";
        // Without an id, or without a filled row for it, the badge stays hidden.
        if (task == "" || ConfigManager.GetConfig("kingdom_event", task) is not { Count: > 0 } worth)
            return;
        var badge = xSubObject("kingdomTaskItem");
        badge.SetActive(true);
        badge.SetListener(_ => OnRescue(data));
        badge.GetWidget<XList>("StarList").Resize(worth.GetInt("star"));
    }

    void OnRescue(JsonTree? data)
    {
        // Only the player whose uid the record bears gets to the cell's screen; others see the
        // hint.
        if (data?.GetString("uid") == ZemPropController.uidk)
        {
            UIWorldMap.OpenCell(data);
            return;
        }
        var hint = xSubObject("rescueHint");
        hint.SetActive(true);
        foreach (var tween in hint.GetComponents<Tween>())
        {
            // Back to the start first, so that another tap plays the hint again from its
            // beginning.
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    void Play(string part, string prefix)
    {
        var sprite = xWidget<Sprite>(part);
        // The part must carry a SpriteAnimation, or this throws.
        sprite.GetComponent<SpriteAnimation>()!.NamePrefix = prefix;
        sprite.MakePixelPerfect();
    }
}
