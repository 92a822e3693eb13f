/*
 * Lists the player's presets, and saves, renames, clears and calls them. Their data lies in
 * Plan.Known, in parts that are keyed by the preset's number, from 1 up. Changes go through
 * Heroes, and Learn puts the reply into Plan.Known before anything is shown from it. Use goes the
 * other way: it takes heroes, outfit, formation and talents first and soldiers last, because the
 * former decide how many may march. profileId tells which preset the army on the screen follows,
 * and falls back to 0 when the player picks other heroes.
 */
namespace Crownmere;

/// <remarks>Armies that the player keeps ready: heroes, soldiers and how they stand.</remarks>
public sealed partial class UISelectArmyToMarch
{
    XPopupPanel Presets => xWidget<XPopupPanel>("ProfilePanel");

    /// <summary>The preset in use; 0 for none.</summary>
    int profileId
    {
        get;
        // The label is written even if the value stays the same, which Rename relies on. The name
        // comes from Plan.Known, so a reply must be learned before this is set.
        set
        {
            field = value;
            xLabel("ProfileId").SetText(value == 0 ? Localization.Get("word_presetUnselected") : NameOf(value));
        }
    }

    /// <summary>
    /// The keys are VIP levels as text. UpdateProfileList takes the first level that is enough, so
    /// the rows have to run from the lowest level up.
    /// </summary>
    static IEnumerable<KeyValuePair<string, object?>> VipLevels => ConfigManager.GetTable("payment_vip_effect");

    /// <summary>
    /// A missing or empty name gives way to the word for a preset and its number.
    /// </summary>
    string NameOf(int preset) =>
        Plan.Known.GetString($"marchProfileName.{preset}") is { Length: > 0 } name ? name : $"{Localization.Get("word_preset")} {preset}";

    List<string> HeroesOf(int preset) => Plan.Known.GetStringList($"heroMarchProfile.{preset}");

    JsonTree SoldiersOf(int preset) => Plan.Known.GetTree($"soliderMarchProfile.{preset}"); // sic

    /// <summary>How many presets a VIP level adds to the first one.</summary>
    static int PresetsFor(object? vipLevel) => (vipLevel as JsonTree)?.GetInt("vip_effect.hero_preset") ?? 0;

    /// <summary>
    /// There are as many rows as the best VIP level allows: if it adds 4, five are shown, and those
    /// beyond the lord's level are closed.
    /// </summary>
    void UpdateProfileList() =>
        xWidget<XList>("ProfileList").Fill(Enumerable.Range(1, 1 + VipLevels.Max(static level => PresetsFor(level.Value))), (row, preset) =>
        {
            // Preset 1 needs no addition, so the first level will do; preset 3 needs one that adds
            // at least 2. A match is certain, since the rows end at the highest addition.
            var vip = int.Parse(VipLevels.First(level => PresetsFor(level.Value) >= preset - 1).Key);
            var isOpen = Lord.vip_level >= vip;
            // A name alone doesn't fill a preset. This decides whether the button saves the
            // present army or calls the kept one.
            var isEmpty = HeroesOf(preset).Count == 0 && SoldiersOf(preset).IsEmpty();
            row.Name = $"{preset}";
            row.GetWidget<Label>("ProName").SetText(NameOf(preset));
            row.GetWidget<Label>("usingLbl").gameObject.SetActive(preset == profileId);
            foreach (var (button, act) in new (string, Action)[] { ("XBtn", () => Clear(preset)), ("NameBtn", () => Rename(preset)) })
            {
                row.GetElement(button).SetActive(isOpen && !isEmpty);
                row.GetElement(button).SetListener(_ => CloseAnd(act));
            }
            var add = row.GetElement("AddBtn");
            add.SetActive(preset != profileId);
            add.SetPossible(isOpen);
            add.GetWidget<Label>("Label").SetText(!isOpen ? $"VIP {vip}" : Localization.Get(isEmpty ? "word_addNew" : "word_use"));
            // The listener keeps isOpen and isEmpty as they were when the list was filled, so the
            // list must be filled again after a preset has changed.
            add.SetListener(_ => CloseAnd(() =>
            {
                if (!isOpen)
                    UIMgr.instance.ShowMessage(Localization.Get("preset_vip", vip));
                else if (isEmpty)
                    Save(preset);
                else
                    Use(preset);
            }));
        });

    void CloseAnd(Action act)
    {
        Presets.Close();
        act();
    }

    void Save(int preset)
    {
        // A preset without heroes and soldiers would count as empty in the list.
        if (m_heroes.Count == 0 && curSoldierCount == 0)
        {
            UIMgr.instance.ShowMessage("msg_hero_failed");
            return;
        }
        // The question names the preset in use, if there is one, but Keep writes to the tapped one
        // either way. Names are escaped so that signs in them aren't read as markup.
        UIMgr.instance.ShowOKCancelMessageBox(
            profileId > 0 ? Localization.Get("preset_tips4", Markup.Escape(NameOf(profileId))) : Localization.Get("preset_tips1", preset),
            () => Keep(preset));
    }

    void Keep(int preset)
    {
        var soldiers = new JsonTree();
        // Kinds left out here are read as 0 when the preset is called.
        foreach (var (id, amount) in Rows.Where(static row => row.Amount.curNum > 0))
            soldiers[id] = amount.curNum;
        // Apply reads these three options back from "formatMarchProfile". The preset counts as in
        // use only once the server has replied.
        Heroes.SetHeroMarchProfile(preset, m_heroes, soldiers,
            JsonTree.Create("g_id", m_genius, "e_id", m_outfit, "f_id", m_formation), reply =>
            {
                Learn(reply);
                profileId = preset;
                UIMgr.instance.ShowMessage("word_saveComplete");
            });
    }

    void Clear(int preset) => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("preset_tips5", Markup.Escape(NameOf(preset))), () =>
        Heroes.ClearHeroMarchProfile(preset, reply =>
        {
            Learn(reply);
            // The army on the screen stays as it is; it only no longer belongs to a preset.
            profileId = preset == profileId ? 0 : profileId;
            UIMgr.instance.ShowMessage("msg_clean_success");
        }));

    void Rename(int preset) => UIStrongestUnionChangeName.Show(new("queue_preset_name", "preset_name_hint", _ => NameOf(preset),
        (name, done) => Heroes.ReqMarchReName(preset, name, reply =>
        {
            Learn(reply);
            // Not idle: the setter writes the label again, now with the new name.
            profileId = profileId;
            done(reply);
        }))
    { MayBeShort = true, Title = "word_title_preset", Done = "" });

    /// <summary>The server tells all presets after each change.</summary>
    void Learn(JsonTree? presets)
    {
        // Whole parts are replaced, and those that the reply lacks stay. A null reply changes
        // nothing.
        foreach (var (part, values) in presets ?? JsonTree.Empty)
            Plan.Known[part] = values;
    }

    /// <summary>Calls the heroes and soldiers of a preset. Without its lord it can go, without another hero it can't.</summary>
    void Use(int preset)
    {
        var (heroes, lord) = (HeroesOf(preset), Plan.Known.GetString($"lordMarchProfile.{preset}"));
        // The order matters: another hero who is away ends it before the player is asked anything.
        // The questions are only about the lord: he is away, or the preset has a lord but not the
        // hero whose face he wears now.
        if (heroes.Exists(static id => id != Lord.head && !Heroes.IsFree(id)))
            UIMgr.instance.ShowMessage("msg_hero_preset");
        else if (heroes.Contains(Lord.head) && !Heroes.IsFree(Lord.head))
            UIMgr.instance.ShowOKCancelMessageBox("word_join_01", Apply);
        else if (lord != "" && !heroes.Contains(Lord.head))
            UIMgr.instance.ShowOKCancelMessageBox("word_join_02", Apply);
        else
            Apply();

        void Apply()
        {
            // Checked again, since a hero may have left while the question was open. The field is
            // set directly because UpdateSelectToPlayHero would cancel a preset that is in use.
            m_heroes = heroes.FindAll(static id => Heroes.IsFree(id));
            ShowHeroes();
            profileId = preset;
            // Options that are missing or can't be read become 0, which stands for what the lord
            // has now.
            var (options, soldiers) = (JsonTree.Parse(Plan.Known.GetString($"formatMarchProfile.{preset}")) ?? [], SoldiersOf(preset));
            UpdateQuickEquip(options.GetInt("e_id"));
            UpdateFormation(options.GetInt("f_id"));
            // Other talents need an answer from the server, and they change how many may march, so
            // the soldiers wait for it.
            UpdateGenius(options.GetInt("g_id"), () =>
            {
                Call(soldiers);
                ShowStrength();
            });
            // The mines lend their own soldiers.
            if (!IsInMines && soldiers.GetKeys().Exists(id => soldiers.GetInt(id) > Player.GetInt($"soldier_list.{id}.curnum")))
                UIMgr.instance.ShowMessage("msg_preset_adjust");
        }
    }

    /// <summary>Chooses as many of the soldiers as are at home and may march. Hunters leave in full strength only.</summary>
    void Call(JsonTree soldiers)
    {
        if (IsHunt && !IsInMines)
        {
            // The amounts of the preset don't matter here; the heroes' full number is called.
            SelectQuick();
            return;
        }
        if (IsInMines)
        {
            RaiseInMines();
            return;
        }
        var room = maxSoldierCount;
        foreach (var (id, amount) in Rows)
        {
            // Rows that come first are served first. With room for 1000 and a preset of 800 and
            // 500, the first gets 800 and the second 200; if only 600 of the first are at home,
            // they get 600 and 400. Kinds that the preset lacks go to 0.
            amount.SetNum(Math.Min(room, Math.Min(soldiers.GetInt(id), amount.MaxNum)), false);
            room -= amount.curNum;
        }
    }
}
