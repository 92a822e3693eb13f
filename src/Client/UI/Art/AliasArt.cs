namespace Crownmere;

/// <summary>Names that the game's code and tables have for what our kit calls otherwise.</summary>
sealed class AliasArt : IRecipes
{
    /// <summary>Plain buttons and bars are named after their colours.</summary>
    static readonly Dictionary<string, string> s_colors = new()
    {
        ["lv"] = "leaf", ["lan"] = "sky", ["cheng"] = "amber", ["huang"] = "amber",
        ["hong"] = "crimson", ["zi"] = "violet", ["hui"] = "iron",
        ["green"] = "leaf", ["blue"] = "sky", ["orange"] = "amber", ["yellow"] = "amber",
        ["red"] = "crimson", ["purple"] = "violet", ["gray"] = "iron",
    };

    static readonly (string Name, string Kit)[] s_same =
    [
        // Older names of goods.
        ("chengbao_icon_wood", "res_wood"), ("icon_jinbi1", "res_gold"), ("i-301", "res_diamond"),
        ("i-311", "icon_Flash@Gold"), ("chengbao_icon_water", "icon_Water@Water"), ("chengbao_icon_crystal", "icon_DiamondStone@Magic"),
        ("exp", "item_Tome_Leaf_Crown@Gold"),
        ("icon_energy|i-321", "icon_Flash@Leaf"),

        // Plates.
        ("Group26", "panel"), ("Group27", "panel_large"), ("btn_di_1", "row"), ("btn_di_2", "input_focus"), ("bg_heidi|bg_hengdi", "panel"),
        ("bg_jiemiandi|bg_renwudi", "row"),
        ("bg_woderenwudi", "input_focus"),
        ("bg_zhuanshurenwudi", "row"), ("image_daojukuang", "panel"),
        ("bg_lan|bg_diban_lan|image_jianbian_lan", "slider_fill_sky"), ("bg_hong|bg_diban_hong|image_jianbian_hong", "slider_fill_crimson"),

        ("renwudaoju_lv", "image_80_lv"), ("renwudaoju_lan", "image_80_lan"), ("renwudaoju_zi", "image_80_zi"),
        ("renwudaoju_cheng", "image_80_cheng"), ("renwudaoju_hong", "image_80_hong"),

        // Rewards that wait, closed and open.
        ("renwubaoxiang_1|image_jianglibaoxiang", "item_chest_royal"), ("renwubaoxiang_2", "item_OpenChest_Blood"),
        ("BXJB1", "item_chest_wood"), ("BXJB2", "item_chest_steel"), ("BXJB3", "item_Chest_Water"), ("BXJB4", "item_chest_magic"),
        ("BXJB5", "item_chest_royal"),
        ("BXJB1_kai", "item_OpenChest_Wood"), ("BXJB2_kai", "item_OpenChest_Steel"), ("BXJB3_kai", "item_OpenChest_Water"),
        ("BXJB4_kai", "item_OpenChest_Magic"), ("BXJB5_kai", "item_OpenChest_Blood"),

        ("kuang_lvdi", "hero_quality_border_2"), ("kuang_landi", "hero_quality_border_3"), ("kuang_hongdi", "hero_quality_border_6"),

        // Marks.
        ("1st", "icon_Medal@Gold"), ("2nd", "icon_Medal@Steel"), ("3rd", "icon_Medal@Copper"),
        ("ziyuanliang", "icon_Sack@Copper"),
        ("icon_tick|icon_gou", "icon_CheckBold@Leaf"), ("Icon_Lock2", "icon_Lock@Gold"), ("Button_Plus_3", "icon_PlusThick@Leaf"),
        ("Button_Plus_3_Gray", "icon_PlusThick@Stone"),
        ("hero_stone|xiaohunshi", "icon_Rhombus@Magic"), ("MainUI_Icon_Email", "icon_Email@Cream"),
        ("Tip_Icon_New_Hero", "icon_AccountQuestion@Gold"),
        ("SHIELD", "item_treaty"), ("HIDE_CAVE", "icon_ShieldHome@Leaf"), ("image_huisetouxiang", "icon_Account@Stone"),
        ("image_z", "icon_Sleep@Magic"),
        ("xiaohuangdian_\\d", "dot"), ("liaowangta_\\w+guang|training_light_\\w+|vip_light_\\w+", "glow"),
        ("icon_latency_1", "icon_SignalCellular3@Leaf"), ("icon_latency_2", "icon_SignalCellular2@Gold"),
        ("icon_latency_3", "icon_SignalCellular1@Blood"),
        ("icon_latency", "icon_SignalCellularOutline@Stone"), ("image_win", "icon_Trophy@Gold"), ("image_lose", "icon_Skull@Stone"),
        ("res_(?:oil|ti|alu|steel)", "icon_Barrel@Wood"), ("appleid_button_\\w+", "button_menu"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddPattern($"(?:{name}){Emblem.States}", match => SpriteBook.Find(kit + match.Groups[1].Value));
        var colors = string.Join('|', s_colors.Keys);
        book.AddPattern($"btn_({colors})se{Emblem.States}", match =>
            SpriteBook.Find($"button_{s_colors[match.Groups[1].Value]}{match.Groups[2].Value}"));
        book.AddPattern($"(?:Bar_|image_cao_)({colors})", match => SpriteBook.Find("slider_fill_" + s_colors[match.Groups[1].Value]));
        // Features of single buildings show the building.
        book.AddPattern("btn_(B\\d+)", static match => SpriteBook.Find(match.Groups[1].Value));
        book.AddPattern("img_shandongaixin_(hong|lv)guang", static match => SpriteBook.Find("glow"));
    }
}
