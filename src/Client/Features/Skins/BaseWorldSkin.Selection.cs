/*
 * Redraws the panel of the Selected skin and carries out what its buttons do. UpdateSelect sets
 * buttons, preview, name, boosts and, for an activated skin that isn't for good, a countdown that
 * ends in UpdateView. UpdateBtn picks the main button's action from the skin's state; where
 * nothing can be used or made, GoForIt leads to a shop or a message. Wearing a skin or using its
 * item passes through TellOfMarches, and the callbacks then refresh the panel.
 */
using System.Text;

namespace Crownmere;

/// <remarks>This part shows the chosen skin, and leads to it.</remarks>
abstract partial class BaseWorldSkin
{
    /// <summary>The title of what the chosen skin gives: what it is for.</summary>
    protected abstract string TitleKey { get; }

    void UpdateSelect()
    {
        // Comes before the check for null, because UpdateBtn is what hides both buttons when
        // nothing is selected.
        UpdateBtn();
        ShowPreview();
        if (Selected is not { } item)
            return;
        var canRise = item.IsForGood && CheckSkinItemUpgrade(item);
        root.GetWidget<Label>("MarchName")
            .SetText($"{Localization.Get(TitleKey)}: {MarchSkinController.GetMarchSkinName(ItemType, $"{item.cate_id}")}"
            + (canRise ? $" {BuildingStars.Level(item.lv)}" : ""));
        ShowBoosts(item);

        var isTimed = item.state == ItemState.activated && !item.IsForGood;
        root.GetElement("CountDownInfo").SetActive(isTimed);
        var clock = root.GetWidget<XCountdown>("CountDown");
        // Stopped in either case, so that the clock of the skin chosen before doesn't run on under
        // this one.
        clock.StopCountDown();
        if (isTimed)
            clock.StartCountdown(item.e_t - Now, UpdateView);
    }

    /// <summary>What the skin gives at its level. Of one that is still far away the best level shows too.</summary>
    void ShowBoosts(Item item)
    {
        // A skin in pieces counts as far only while CanFusionItem says no; once it can be made,
        // just the values of level 0 show.
        var isFar = item.lv == 0 && CheckSkinItemUpgrade(item) && !item.IsAtHand
            && !(item.state == ItemState.fragment && CanFusionItem(item.cate_id));
        var worn = new StringBuilder();
        var owned = new StringBuilder();
        var wornPower = 0;
        var ownedPower = 0;
        foreach (var group in (MarchSkinController.GetSkinLvCfg(ItemType)?.GetSubJsonTree($"{item.cate_id}") ?? JsonTree.Empty)
            .Values.OfType<JsonTree>())
        {
            if (group.GetSubJsonTree($"{item.lv}") is not { } level || level.GetSubJsonTree("effect") is not { } effects)
                continue;
            // Relies on levels that are keyed from 0 without a gap: in a group of 6 rows the best
            // level is "5".
            var top = isFar ? group.GetSubJsonTree($"{group.Count - 1}") : null;
            // A row without "type_num" counts as a boost while worn.
            var text = level.GetInt("type_num", SkinKind.WhileWorn) == SkinKind.WhileWorn ? worn : owned;
            foreach (var key in effects.GetKeysArray())
            {
                // With "target_f" 2 and the effect key "7" this is "2_7", and the label's key
                // becomes "buff_name_2_7".
                var boost = $"{level.GetInt("target_f")}_{key}";
                var value = effects.GetFloat(key);
                // Stays 0 when the skin isn't far or the best row lacks this effect; then one
                // value is printed instead of a range.
                var most = top?.GetFloat("effect." + key) ?? 0;
                if (value != 0)
                    text.Append(text.Length > 0 ? "\n" : "").Append(Localization.Get("buff_name_" + boost)).Append(": ")
                        .Append(Tints.Better)
                        .Append(PropertyFormatMgr.FormatPropValue(boost, value, false, true))
                        .Append(most > 0 ? " - " + PropertyFormatMgr.FormatPropValue(boost, most, false, true) : "").Append("[-]");
            }
            // Power isn't summed: the first group with a value other than 0 decides, so 0, 300 and
            // 500 give 300. Groups skipped above don't take part.
            wornPower = wornPower == 0 ? level.GetInt("use_strength") : wornPower;
            ownedPower = ownedPower == 0 ? level.GetInt("activation_strength") : ownedPower;
        }
        Show("UseBuffInfo", "UseBuff", "itemUseAttribute", worn, wornPower);
        Show("ActiveBuffInfo", "ActiveBuff", "itemAktiveAttribute", owned, ownedPower);
        root.GetElement("NoBuff").SetActive(worn.Length + owned.Length == 0);

        void Show(string title, string label, string key, StringBuilder text, int power)
        {
            root.GetElement(title).SetActive(text.Length > 0);
            root.GetWidget<Label>(title).SetText(
                Localization.Get(key) + (power >= 1 ? $" ({Localization.Get("strength")} +{power:N0})" : ""));
            root.GetWidget<Label>(label).SetText(text.ToString());
        }
    }

    void UpdateBtn()
    {
        var (use, rise) = (root.GetWidget<Button>("BtnUse"), root.GetWidget<Button>("BtnUpgrade"));
        var item = Selected;
        use.gameObject.SetActive(item is not null);
        rise.gameObject.SetActive(item is not null && CheckSkinUpgrade(item));
        if (item is null)
            return;
        var isWorn = item.state == ItemState.activated && item.cate_id == m_useId;
        // Who wears a skin for some days may prolong that, or keep it.
        var canMake = (item.state == ItemState.fragment || isWorn && !item.IsForGood) && CanFusionItem(item.cate_id);
        // The first arm that fits wins, so the order matters. A worn skin with items in the bag
        // uses those; a worn one that can't be made gets a button without action; a worn one with
        // a time limit that can be made leads to UIMarchFragment. The arms by plain state are thus
        // reached only by skins that aren't worn. Pieces that don't suffice fall to the last arm.
        var (text, sprite, act) = item.state switch
        {
            _ when isWorn && item.bagInfo.Count > 0 => ("word_use", "button_teal", () => UseSkinItemAction(item)),
            _ when isWorn && !canMake => ("word_using", "button_iron", (Action?)null),
            _ when canMake => ("word_synthesis", "button_sky", () => UIMarchFragment.Show(ItemType, $"{item.cate_id}")),
            ItemState.activated => ("word_use", "button_teal", () =>
                ChangeSkinAction(item.cate_id == MarchSkinController.defaultCateId ? "" : $"{item.cate_id}")),
            ItemState.canActive => ("word_use", "button_teal", () => UseSkinItemAction(item)),
            _ => ("DF_tips25", "button_sky", () => GoForIt(item)),
        };
        use.SetTextKey(text);
        use.SetButtonSpriteName(sprite);
        use.SetGuidePoint(canMake && !isWorn);
        use.SetListener(_ => act?.Invoke());
        use.IsEnabled = act is not null;
        rise.SetGuidePoint(CheckSkinUpgradeRed(item));
        rise.SetListener(_ =>
            UISkinUpgrage.Show(item.lv, ItemType, item.cate_id, GetMaxSkinLv(item.cate_id), _ => UpdateUI(m_data, false, "")));
        root.GetElement("BottomInfo").LayRow();
    }

    void GoForIt(Item item)
    {
        var cheapest = GetMinSkinData(item.cate_id);
        // For a skin in pieces the way comes from the row that GetMinSkinData finds; in other
        // states, or without such a row, from the item's own Way.
        var (jump, story) = item.state == ItemState.fragment && cheapest is { Row: var row }
            ? (row.GetInt("jump"), row.GetString("actvt_id")) : item.Way;
        // A case whose guard fails passes on to the next one of the same number. Jump 3 opens
        // UIEmpireStore for pieces, else UIWatchStar if the feature is unlocked and its round is
        // on, else only a message. Jump 0 for a skin that isn't in pieces ends in the default.
        switch (jump)
        {
            case 0 when item.state == ItemState.fragment:
                GoForPieces(item.cate_id, cheapest?.Count ?? 0);
                break;
            case 1:
                UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.VIPShop);
                break;
            case 2 when Features.CheckFeatureIsUnlock("ANCIENT2"):
                UIMilitaryStore.Show();
                break;
            case 2:
                UIMgr.instance.ShowMessage("elderBF");
                break;
            case 3 when item.state == ItemState.fragment:
                UIEmpireStore.Show();
                break;
            case 3 when Features.CheckFeatureIsUnlock("STARGAZING") && IsStarWatch():
                UIWatchStar.Show("StarStore");
                break;
            case 3:
                UIMgr.instance.ShowMessage("msg_code_1366");
                break;
            case 4:
                if (story != "")
                    UIMgr.instance.ShowMessage(story);
                break;
            default:
                UIMgr.instance.ShowMessage("kostumNoSell", true);
                break;
        }
    }

    /// <summary>To the boxes that have the pieces, or to a pack that is sold.</summary>
    void GoForPieces(int cate_id, int count)
    {
        if (CanExchangeByUniversalItem(cate_id))
            UIBuyItem.Show($"{kind.Fragment}{cate_id}", count);
        else if (Player.GetString($"{SkinKind.Record}.list.{kind.Pack}_{cate_id}") is { Length: > 0 } pack)
        {
            // A pack of "0" only brings the message that it is already bought. A missing or empty
            // entry doesn't get here and ends in the last branch.
            if (pack == "0")
                UIMgr.instance.ShowMessage("word_alreadyBuy", true);
            else
                UISkinPayment.Show(pack);
        }
        else
            UIMgr.instance.ShowMessage("kostumNoSell", true);
    }

    static bool IsStarWatch() => ActivityController.IsRoundOn("STARGAZING", "showEndTime");

    /// <summary>An army that is out goes on as it looks now; the player must know that first. One question is enough.</summary>
    void TellOfMarches(Action<bool> then)
    {
        // The action gets false once the player was asked here, and true when nothing was asked,
        // so that the later call knows whether a question is still open. March skins go straight
        // on.
        if (ItemType != enItemType.MarchSkin && WorldMap.marchQueueList.Count > 0)
            MarchSkinController.AskFirst("effektMarchDesc1", () => then(false));
        else
            then(true);
    }

    /// <summary>
    /// An empty skin_id stands for the default skin; UpdateBtn turns defaultCateId into it.
    /// </summary>
    void ChangeSkinAction(string skin_id) => TellOfMarches(asks => Skins.ChangeSkin(ItemType, skin_id, asks, info =>
    {
        // Must be set before the redraw, since UpdateBtn compares it with the selected skin's id
        // to tell whether that one is worn.
        m_useId = info.GetInt(kind.Worn);
        UpdateList();
        UpdateBtn();
    }, OnMapSkinChange));

    /// <summary>
    /// Needs at least one entry in bagInfo. The first gives the id and all of them the count:
    /// entries of 2 and 3 send 5.
    /// </summary>
    void UseSkinItemAction(Item item) => TellOfMarches(asks =>
        Bag.UseSkinItem(ItemType, item.bagInfo[0].Id, item.bagInfo.Sum(static one => one.Count), $"{item.cate_id}", asks, OnMapSkinChange));

    void OnMapSkinChange()
    {
        UpdateTransmogrificationBtn();
        UpdateSelect();
    }

    void UpdateTransmogrificationBtn()
    {
        var button = root.GetWidget<Button>("BtnTransmogrification");
        button.gameObject.GetWidget<Sprite>("Icon").SetSpriteName(
            Skins.GetMapSkin(ItemType) == "" ? "icon_Map@Cream" : "icon_MapCheck@Gold");
        // The same callback runs after a change there, and so brings this icon up to date.
        button.SetListener(_ => UIMarchSkinTransmogrification.Show(ItemType, OnMapSkinChange));
    }
}
