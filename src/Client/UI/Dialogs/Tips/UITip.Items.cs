/*
 * Fills the bubble that describes an item of the bag. ShowItem looks up the item's row in the
 * "item" table, sets the fixed parts (box, names, class of hero) and then adds lines below them,
 * in the order in which they are to be read. A section with a heading is left out, heading
 * included, when there is no data for it. For the lord's equipment, "equip_data" in m_context
 * tells which piece is meant, and so its level and strength.
 */
namespace Crownmere;

/// <remarks>Items of the bag, among them gems and equipment.</remarks>
public sealed partial class UITip
{
    /// <summary>The lines beside the box stand higher for hero equipment, which has one more.</summary>
    const float NameY = 223, QualityY = 190, RoomForClass = 16;

    /// <summary>Colour and sign of heroes that hit hard, think and run; equipment is made for one of them.</summary>
    static readonly Dictionary<int, (int Quality, string Icon)> s_heroTypes =
        new() { [1] = (6, "icon_liliang"), [2] = (3, "icon_zhili"), [3] = (2, "icon_minjie") };

    /// <summary>
    /// The type comes from the table row, while description, effect, quality and count are read
    /// from the item passed in.
    /// </summary>
    void ShowItem(GameObject bubble, JsonTree item)
    {
        if (FindItem(item) is not { } row)
            return;
        var (id, type) = (item.GetString("id"), (enItemType)row.GetInt("type"));
        var isHeroGear = type == enItemType.EQUIPMENT_MILITARY;
        ShowBox(bubble, item);
        ShowNames(bubble, item, row, type);
        ShowClass(bubble, id, isHeroGear);

        var rows = Begin(bubble);
        if (type == enItemType.GEM)
            AddProperties(rows, GemController.GetGemEffect(id), static (name, value) =>
                $"{Localization.Get("buff_name_" + name)}  +{XUtil.ToPercent(value)}");
        // Hero equipment shows no description; its properties and the ways to get it are what
        // follows.
        if (!isHeroGear && item.GetString("describe") != "")
            AddDescription(rows, Describe(item, type));
        // Packs and prizes may bring something for later, too.
        if (ZemItemController.Needs(id) is { Length: > 0 } needs)
            AddLine(rows, $"{Tints.WorseOnDark}{needs}[-]");
        if (type == enItemType.SOULSTONE && Heroes.HasAllStones(id))
            AddLine(rows, $"{Tints.WorseOnDark}{Localization.Get("stone_hero_full")}[-]");
        // Effects of zero or less give an empty text, which AddProperties leaves out.
        if (type == enItemType.EQUIPMENT_LORD)
            AddProperties(rows, EffectsOf(id), static (name, value) =>
                value > 0 ? $"{Localization.Get("buff_name_" + name)}  {PropertyFormatMgr.FormatPropValue(name, value)}" : "");
        // Hero equipment has its values worked out from the piece itself; other items have theirs
        // in the table.
        AddProperties(rows, isHeroGear ? ZemItemController.GetEquipCp(item) : row.GetSubJsonTree("cp"), static (name, value) =>
            $"{Localization.Get(name)}  +{PropertyFormatMgr.FormatPropValue(name, value)}");
        AddWays(rows, id, isWonInCampaign: isHeroGear || type is enItemType.SOULSTONE or enItemType.EQUIPMENT_MILITARY_PIECE);
        // Comes last, when all lines are in.
        rows.Layout();
    }

    /// <summary>
    /// Gives null for an id that the table doesn't know, or whose row is empty. The tip is closed
    /// by then, so the caller must only stop.
    /// </summary>
    JsonTree? FindItem(JsonTree item)
    {
        var id = item.GetString("id");
        if (ConfigManager.GetConfig("item", id) is { Count: > 0 } row)
            return row;
        GlobalManager.Log($"Unknow Item Id:\"{id}\""); // sic
        Close();
        return null;
    }

    /// <summary>Name, quality and level, as far as the item has them.</summary>
    void ShowNames(GameObject bubble, JsonTree item, JsonTree row, enItemType type)
    {
        // Colours the name. Hero equipment takes its colour from a table of its own, and the
        // quality word of the lord's equipment goes by the row instead.
        var quality = item.GetInt("quality");
        var color = XColorTable.ItemQualityToBBCode(quality);
        var word = "";
        var level = "";
        if (type == enItemType.EQUIPMENT_MILITARY)
        {
            color = XColorTable.EquipQualityToBBColor(quality);
            word = $"{color}{Localization.Get($"euqip_quality_{quality}")}[-]"; // sic
        }
        else if (type == enItemType.EQUIPMENT_LORD)
        {
            word = EquipController.GetEquipQualityName(row.GetInt("quality"), true, true);
            // Without a piece in the context the level is taken as 0, so the lord's equipment
            // shows a level in any case.
            var piece = m_context["equip_data"] is LordEquipData own ? own.EquipJt : null;
            level = string.Format(ColorConst.OrangeFormat, BuildingStars.Level(piece?.GetInt("lv") ?? 0));
        }
        // All three labels are written even when empty, which clears what an earlier item may have
        // left in them.
        bubble.GetWidget<Label>("name").SetText($"{color}{ZemItemController.GetItemName(item, true)}[-]");
        bubble.GetWidget<Label>("quality").SetText(word);
        bubble.GetWidget<Label>("lv").SetText(level);
    }

    /// <summary>For which heroes a piece of equipment is made.</summary>
    static void ShowClass(GameObject bubble, string id, bool isHeroGear)
    {
        bubble.GetElement("occupation").SetActive(isHeroGear);
        // Both lines are placed for every item, before the return below. The height is set and not
        // added to, so repeated calls don't move them further: the name stands at 239 for hero
        // equipment and at 223 for the rest.
        Raise("ItemName", NameY);
        Raise("ItemQuality", QualityY);
        if (!isHeroGear || ConfigManager.GetConfig("hero_eq", id + ".0") is not { } gear)
            return;
        var type = gear.GetInt("hero_type");
        // The numbers are item qualities, borrowed for their colours. An unlisted type gets 0,
        // which means no colour, and the icon of type 1.
        var (quality, icon) = s_heroTypes.GetValueOrDefault(type, (0, "icon_liliang"));
        var color = quality > 0 ? XColorTable.ItemQualityToBBCode(quality) : "";
        bubble.GetWidget<Label>("occupation/Label").SetText($"{Tints.Strong}{Localization.Get("word_career")}:[-] ");
        bubble.GetWidget<Label>("occupationValue").SetText($"{color}{HeroController.GetHeroTypeName(type)}[-]");
        bubble.GetWidget<Sprite>("occupationSp").SetSpriteName(icon);

        void Raise(string name, float y)
        {
            var line = bubble.GetElement(name);
            line.LocalPosition = line.LocalPosition with { Y = isHeroGear ? y + RoomForClass : y };
        }
    }

    /// <summary>
    /// What a piece of the lord's equipment adds, as strong as it is; else as strong as the player's own piece of its kind.
    /// </summary>
    JsonTree EffectsOf(string id) => m_context["equip_data"] is LordEquipData { EquipJt: not null } piece
        ? ZemItemController.GetLordEquipProp(ConfigManager.GetConfig("tolvar_eq_effect", id), piece.eq_lv) : Bag.GetLordEquipProp(id, 0);

    static void ShowBox(GameObject bubble, JsonTree item)
    {
        var box = bubble.GetWidget<XZemViewBox>("zemVb");
        box.SetItem(item);
        // Zero is set for everything else, so that no stars remain from an earlier item.
        box.SetStar(item.GetInt("type") == (int)enItemType.EQUIPMENT_MILITARY ? HeroController.GetHeroEquipLv(item) : 0);
    }

    /// <summary>
    /// Only the first pair of "effect" counts, and its value is put into the text: with 5 and 7
    /// there, the text gets 5. Without effects, EXP_L gets its count put in, and other types have
    /// their text from ZemItemController.
    /// </summary>
    static string Describe(JsonTree item, enItemType type) =>
        JsonTreeEx.GetFirstPair(item.GetSubJsonTree("effect")) is { } effect
            ? Localization.Get(item.GetString("describe"), effect.Value)
            : type == enItemType.EXP_L ? Localization.Get(item.GetString("describe"), item["count"]) : ZemItemController.GetItemDes(item);

    static void AddDescription(XLayout rows, string text)
    {
        AddHeading(rows, "word_source");
        AddLine(rows, Cream(text));
    }

    /// <summary>
    /// The caller's function words each property, and an empty text from it means no line. Null or
    /// empty properties leave out the heading as well.
    /// </summary>
    static void AddProperties(XLayout rows, JsonTree? properties, Func<string, float, string> write)
    {
        if (properties is not { Count: > 0 })
            return;
        AddHeading(rows, "word_attribute");
        foreach (var name in properties.GetKeysArray())
        {
            if (write(name, properties.GetFloat(name)) is { Length: > 0 } text)
                AddLine(rows, Cream(text));
        }
    }

    /// <summary>Where to get an item. What is won in the campaign says so once.</summary>
    static void AddWays(XLayout rows, string id, bool isWonInCampaign)
    {
        // This goes for campaign items too: without a known way, the campaign isn't named either.
        if (ZemItemController.GetItemGetWayTip(id) is not { Count: > 0 } ways)
            return;
        AddHeading(rows, "bk_access");
        // Three ways to get a soul stone thus become one line, while another item gets a line for
        // each, its text key made from the value: 4 gives "get_way_4".
        foreach (var text in isWonInCampaign ? ["word_BARRIERALL"] : ways.Select(static way => $"get_way_{way.Value}"))
            AddLine(rows, Cream(Localization.Get(text)));
    }
}
