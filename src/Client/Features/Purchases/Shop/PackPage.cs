using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>A page about one pack: a scene with its hero or its best goods, what it holds, and how long it is sold.</summary>
public sealed class PackPage : XUIBehaviour
{
    const int HeroSkin = 700;

    /// <summary>Families whose hero stands on their page.</summary>
    static readonly HashSet<string> s_heroes = ["hero", "hero_festival", "hero_special1", "hero_special2", "quick", "hero_skin"];

    /// <summary>Where the picture behind a pack comes from.</summary>
    public static string LoadTextureName(string name) => $"storedvalue_{(name == "wonder" ? "zhanzheng" : name)}_bg";

    /// <summary>The hero of the first soul stone in a pack.</summary>
    public static JsonTree? FindHeroByStone(JsonTree? reward_sort) => Items(reward_sort)
        .Where(static item => ZemItemController.GetItemCfg(item)?.GetInt("type") == (int)enItemType.SOULSTONE)
        .Select(HeroController.GetHeroCfgByStoneId).FirstOrDefault();

    /// <summary>The hero who wears the first skin in a pack.</summary>
    public static JsonTree? FindHeroBySkinId(JsonTree? reward_sort, out int skin_id)
    {
        var skins = ConfigManager.GetTable("hero_skin");
        foreach (var item in Items(reward_sort).Where(static item => ZemItemController.GetItemCfg(item)?.GetInt("type") == HeroSkin))
            if (skins.GetKeys().Find(hero => skins.GetTree(hero).ContainsKey(item)) is { } owner)
            {
                skin_id = skins.GetInt($"{owner}.{item}.cate_id");
                var hero = ConfigManager.GetConfig("hero", owner)?.Clone();
                hero?.SetString("id", owner);
                return hero;
            }
        skin_id = 0;
        return null;
    }

    /// <param name="seconds">How long the pack is sold; 0 without an end.</param>
    /// <param name="over">Runs when it is over.</param>
    public void Show(string pack, int seconds, Action over)
    {
        var row = ConfigManager.GetRow("payment_pc_h5", pack);
        gameObject.GetComponent<PackOffer>()!.Show(pack);
        ShowScene(row);
        ShowWords(row);
        var isTimed = seconds > 0 && row.GetString("type") != "back";
        xSubObject("TimeIcon").SetActive(isTimed);
        if (isTimed)
            xWidget<XCountdown>("Xcountdown").StartCountdown(seconds, () => over());
        xButton("viewBtn").SetListener(_ => UIShowStoredValueItems.Show(pack, row, seconds));
        ShowLover(row);
    }

    /// <summary>Lets a hero speak for the pack, in place of its goods.</summary>
    public void ShowHero(string hero)
    {
        var row = ConfigManager.GetRow("hero", hero);
        var action = HeroController.GetHeroRandSkillActionName(hero);
        ShowFigure(row.GetString("res_path"), row.GetFloat("scale", 1), string.IsNullOrEmpty(action) ? "Win" : action);
    }

    /// <summary>Lets a lover speak for the pack, if she has a figure.</summary>
    public void ShowLover(string lover)
    {
        if (FigureTable.Find("model_" + lover) is not null)
            ShowFigure("model_" + lover, 1, "Happy");
    }

    static IEnumerable<string> Items(JsonTree? list) => list?.Values.OfType<string>() ?? [];

    void ShowFigure(string path, float scale, string action)
    {
        xSubObject("XModel").SetActive(true);
        xSubObject("goods").SetActive(false);
        var model = xWidget<XModelPreviewer>("XModel");
        model.PreviewModel("preview", path, scale, "", loadEndCallBack: () => model.PlayAnimation(action));
    }

    void ShowScene(JsonTree row)
    {
        var family = row.GetString("type");
        var skin = 0;
        var best = row.GetSubJsonTree("reward_sort");
        xWidget<Sprite>("TextureTypeBg").SetSpriteName(family switch
        {
            "festival" => "gift_bg_" + Player.GetString("themeActivity.theme_id"),
            "march" or "skin" or "sign" => $"gift_bg_{family}_{row.GetString("sort")}",
            _ => LoadTextureName(row.GetString("background_key")),
        });
        var hero = !s_heroes.Contains(family) ? null : family == "hero_skin" ? FindHeroBySkinId(best, out skin) : FindHeroByStone(best);
        xSubObject("XModel").SetActive(hero is not null);
        xSubObject("goods").SetActive(hero is null);
        if (family == "girl")
            ShowLover(row.GetString("unlock_girl"));
        if (hero is not null)
        {
            var figure = HeroController.GetHeroSkinPath(hero.GetString("res_path"), skin);
            xWidget<XModelPreviewer>("XModel").PreviewModel(figure, hero.GetFloat("scale", 1));
            return;
        }
        List<string> goods = [.. row.GetSubJsonTree("item")?.GetKeys() ?? [], "D"];
        for (var i = 0; i < 2; i++)
        {
            xSubObject($"goods{i}").SetActive(i < goods.Count);
            if (i < goods.Count)
                xWidget<Sprite>($"goods{i}").SetSpriteName(ZemItemController.GetItemIcon(goods[i]));
        }
    }

    void ShowWords(JsonTree row)
    {
        var (family, text) = (row.GetString("type"), Localization.Get(row.GetString("desc_key2")));
        var theme = "festival_" + Player.GetString("themeActivity.theme_id");
        if (family == "festival")
            xLabel("packName").SetTextKey(LocalizationMgr.Exists(theme) ? theme : "word_THEME_ACTIVITY_PACK");
        if (family == "hero_festival" && FindHeroByStone(row.GetSubJsonTree("reward_sort"))?.GetInt("open_day") is > 0 and var day)
            text = Localization.Get("heroCanUse", day);
        xLabel("desc_key2").SetText(text);
    }

    /// <summary>Some packs let the player look at the lover whom they bring, until a day that their row names.</summary>
    void ShowLover(JsonTree row)
    {
        var lover = row.GetString("unlock_girl");
        var end = row.GetString("preview_end_time").Split('-');
        var isOver = end.Length >= 3 && DateTime.TryParse(string.Join('-', end[..3]), System.Globalization.CultureInfo.InvariantCulture,
            out var day)
            && GlobalManager.serverLocalTime >= day;
        xButton("yulanBtn").LeadTo(row.GetString("type") == "girl" && lover != "" && !isOver
            && Features.CheckFeatureIsUnlock("GIRL_PREVIEW")
            ? () => UILoverPreview.Show(lover, null) : null);
    }
}
