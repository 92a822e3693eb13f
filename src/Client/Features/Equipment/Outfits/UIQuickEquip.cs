/*
 * Shows the lord's saved outfits as rows, where he can save, rename or put on an outfit, or choose
 * one for an army. OnShow settles which of the two uses it is, lets SetBag gather what he owns and
 * then has UpdateUI draw the rows through ShowOutfit. A row weighs three things against each
 * other: what is worn now (Gear.m_lord_equip_on), what is saved (lord.preset) and what is owned
 * (bags). SetBag has to run before UpdateUI, since the warnings read bags. A choice for an army
 * goes back through m_marchCb, the lord's own goes to Lord.QuickEquip.
 */
namespace Crownmere;

/// <summary>The outfits that the lord keeps ready: what he wears, with its gems. An army can also choose one for its way.</summary>
public sealed class UIQuickEquip : XUI
{
    /// <summary>The outfit of an army; 0 when the lord himself changes his clothes.</summary>
    int march_equip_id;

    /// <summary>
    /// Settled in OnShow by the id that came in, and kept while march_equip_id follows the player's
    /// choices.
    /// </summary>
    bool march;
    UIEventCallback? m_marchCb;

    /// <summary>What the lord has for outfits: pieces by their own ids, gems by their kinds.</summary>
    JsonTree bags = new();

    public UIQuickEquip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int Used => march ? march_equip_id : Player.GetInt("lord.quickEquipId");

    /// <param name="marchCb">Hears which outfit the player has chosen for an army, as "e_id".</param>
    public static void Show(int march_equip_id, UIEventCallback? marchCb) =>
        UIMgr.instance.ShowUI("QuickEquipUI", JsonTree.Create("march_equip_id", march_equip_id, "march_cb", marchCb));

    public override void OnStart() => RefreshOn("maincity.building_list");

    public override void OnShow(XEvent e)
    {
        (march_equip_id, m_marchCb) = (e.ps.GetInt("march_equip_id"), e.ps["march_cb"] as UIEventCallback);
        march = march_equip_id > 0;
        SetBag();
        UpdateUI();
    }

    public void SetBag()
    {
        // The loose gems must come first, because SetBagForEquip adds the set ones to their
        // numbers: two of a kind in the bag and one in a worn piece make three.
        bags = GetBagItemsByType(enItemType.GEM);
        foreach (var piece in (Gear.m_lord_equip_on ?? JsonTree.Empty).Values.OfType<JsonTree>())
            SetBagForEquip(bags, piece.GetString("eq_idu"), piece.GetSubJsonTree("gem"));
        foreach (var (idu, piece) in Player.GetTree("lord.equip_bag"))
            SetBagForEquip(bags, idu, (piece as JsonTree)?.GetSubJsonTree("gem"));
    }

    protected override void Refresh() => UpdateUI();

    public void UpdateUI() => xWidget<XList>("xlist").Fill(Enumerable.Range(1, Lord.GetEquipmentChangeNum()), ShowOutfit);

    /// <summary>Whether an outfit is what the lord wears. It doesn't matter which socket a gem sits in.</summary>
    public static bool HasSave(JsonTree? equip_on, JsonTree? preset)
    {
        // Two empty sides count as the same and one empty side as different, so the comparison
        // below has two filled trees.
        if (equip_on is not { Count: > 0 } || preset is not { Count: > 0 })
            return equip_on is not { Count: > 0 } && preset is not { Count: > 0 };
        // With equal counts it is enough to look from the worn side. Gems are sorted before they
        // are compared, so a, b matches b, a, but a, a doesn't match a, b.
        return equip_on.Count == preset.Count && equip_on.All(place => place.Value is JsonTree worn
            && preset.GetSubJsonTree(place.Key) is { } kept && kept.GetString("eq_idu") == worn.GetString("eq_idu")
            && Gems(kept).Order().SequenceEqual(Gems(worn).Order()));
    }

    /// <summary>Whether the lord no longer has all that belongs to an outfit.</summary>
    public bool IsPresetLack(JsonTree? preset, int id)
    {
        // The tree passed in holds all outfits, and the id picks one. An outfit without pieces
        // gives an empty list and so lacks nothing.
        var pieces = preset?.GetSubJsonTreeList($"{id}") ?? [];
        // An outfit lacks something if a piece is gone, if a piece takes fewer gems than were
        // saved with it (IsFull), or if there are too few gems of a kind. Gems are counted over
        // the whole outfit: three of a kind in three pieces need three in bags, though each piece
        // alone would be content with one.
        return pieces.Exists(piece => !bags.ContainsKey(piece.GetString("eq_idu")) || IsFull(piece))
            || pieces.SelectMany(Gems).CountBy(static gem => gem).Any(gem => gem.Value > bags.GetInt64(gem.Key));
    }

    /// <summary>Whether a piece has lost the strength that the gems of the outfit need.</summary>
    static bool IsFull(JsonTree kept) => Gear.GetEquipByIdu(kept.GetString("eq_idu")) is { EquipJt: { } piece }
        && GemRules.Fit(Tables, piece, kept).Count < Gems(kept).Count(static gem => gem != "");

    static List<string> Gems(JsonTree piece) => [.. piece.GetTree("gem").Values.OfType<string>()];

    static JsonTree GetBagItemsByType(enItemType itemType)
    {
        var items = new JsonTree();
        foreach (var id in Bag.GetBagItemIdsByType(itemType, static id => Bag.GetItemCount64(id) > 0))
            items[id] = Bag.GetItemCount64(id);
        return items;
    }

    static void SetBagForEquip(JsonTree bags, string eq_idu, JsonTree? gem)
    {
        // A piece has its own id, so it is simply there; gems add up by kind.
        bags[eq_idu] = 1L;
        foreach (var id in (gem ?? JsonTree.Empty).Values.OfType<string>())
            bags.AddInt64(id, 1);
    }

    void ShowOutfit(GameObject row, int id)
    {
        var (presets, isUsed) = (Player.GetSubJsonTree("lord.preset"), id == Used);
        var preset = presets?.GetSubJsonTree($"{id}");
        var (isEmpty, isSaved) = (preset is not { Count: > 0 }, HasSave(Gear.m_lord_equip_on, preset));
        row.GetElement("select").SetActive(isUsed);
        row.GetElement("warning").SetActive(IsPresetLack(presets, id));
        row.GetElement("warning").SetTip(static () => UITip.ShowTextTip(Localization.Get("equip_outfit_lacks")));
        row.GetWidget<Label>("NameG/name").SetText(NameOf(id));
        row.GetElement("NameBtn").SetListener(_ => Rename(id));
        for (var place = 1; place <= GearRules.Places; place++)
            ShowPiece(row.GetElement($"pieces/{place}"), place, preset?.GetString($"{place}.eq_idu"));

        // Who wears nothing doesn't lose what he has saved.
        var (save, isBare) = (row.GetElement("btnSave"), Gear.m_lord_equip_on is not { Count: > 0 });
        var canSave = !isSaved && !isBare;
        save.SetActive(!march);
        save.SetPossible(canSave);
        save.SetGuidePoint(canSave && Guide.IsNeedHandle("lord.quickEquip"));
        save.SetListener(_ =>
        {
            // A press is answered with the reason when saving isn't possible. Bareness decides the
            // message, because a bare lord beside an empty outfit makes isSaved true as well.
            if (!canSave)
                UIMgr.instance.ShowMessage(isBare ? "noEqiCanntSave" : "thisEqiSaved");
            else
                WorldMap.CheckIsOpenMesageBoxByMarchProfile("saveEquip", $"{id}", // sic
                    _ => Lord.SaveQuickEquip(id, WhileOpen(_ => UpdateUI())));
        });

        // A piece that he took off in the meantime comes back with the whole outfit.
        var isWorn = isUsed && (march || isSaved);
        var use = row.GetElement("btnChange");
        // For an army isWorn asks only for the chosen id; for the lord his clothes must match too.
        // If outfit 2 is in use and he takes one piece off, isWorn turns false and the button
        // offers outfit 2 again.
        use.SetPossible(!isWorn && !isEmpty);
        use.GetWidget<Label>("Label").SetText(Localization.Get((march, isWorn) switch
        {
            (true, true) => "word_using",
            (true, false) => "word_use",
            (false, true) => "thisEqiUsing",
            (false, false) => "useThisEqi",
        }));
        use.SetListener(_ =>
        {
            if (isWorn || isEmpty)
                UIMgr.instance.ShowMessage(isWorn ? "word_using" : "noSaveCanntUse");
            else
                Use(id);
        });
    }

    static void ShowPiece(GameObject place, int site, string? idu)
    {
        var (box, piece) = (place.GetComponent<XZemViewBox>()!, Gear.GetEquipByIdu(idu));
        box.Clear();
        if (piece.IsEmpty())
            box.SetIcon($"EQ0_{site}");
        else
            box.SetLordEquipItem(piece);
    }

    void Use(int id)
    {
        if (!march)
        {
            Lord.QuickEquip(id, WhileOpen(_ =>
            {
                UpdateUI();
                if (IsPresetLack(Player.GetTree("lord.preset"), id))
                    UIMgr.instance.ShowMessage("equip_outfit_lacks");
                // Each piece that can't be put on gives its own reason, after the general message
                // about what is lacking.
                foreach (var (_, piece) in Player.GetTree($"lord.preset.{id}").Rows)
                    if (!Gear.CheckEquipCanSet(piece.GetString("eq_idu"), out var refusal))
                        UIMgr.instance.ShowMessage(refusal);
            }));
            return;
        }
        // The lord's clothes stay as they are here. The new id must be set before the other two
        // calls, as TellArmy passes it on and the redraw marks the row by it.
        march_equip_id = id;
        TellArmy();
        UpdateUI();
    }

    void TellArmy()
    {
        if (march)
            m_marchCb?.Invoke(JsonTree.Create("e_id", march_equip_id));
    }

    /// <summary>
    /// A name that the player typed is escaped, so that the label doesn't read it as markup; if it
    /// is empty, the outfit goes by its number.
    /// </summary>
    internal static string NameOf(int id) =>
        Player.GetString($"lord.equip_name.{id}") is { Length: > 0 } name ? Markup.Escape(name) : Localization.Get("equip_outfit", id);

    void Rename(int id) => UIStrongestUnionChangeName.Show(new("equip_preset_name", "preset_name_hint",
        _ => Player.GetString($"lord.equip_name.{id}"),
        (name, done) => Lord.EquipRename(id, name, WhileOpen(info =>
        {
            // The listener of an army gets the unchanged id once more after a renaming; for the
            // lord's own outfits this does nothing.
            TellArmy();
            UpdateUI();
            done(info);
        })))
    { MayBeShort = true, Title = "equip_name_outfit", Done = "" });
}
