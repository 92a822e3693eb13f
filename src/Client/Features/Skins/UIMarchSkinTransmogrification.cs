/*
 * Lets the player pick the skin shown on the map for one item type. OnShow loads the skin in force
 * into both fields, and a click on a row moves only m_selectId. Use sends the choice, and its
 * callback moves map_skin, redraws and tells the caller. Choices supplies the rows, and UpdateUI
 * marks them by comparing their ids with the two fields.
 */
namespace Crownmere;

/// <summary>Chooses which skin the map shows, whatever the player wears: any that is his for good.</summary>
public sealed class UIMarchSkinTransmogrification : XUI
{
    /// <summary>
    /// The first is the skin in force, the second the one last clicked. BtnUse is enabled just
    /// while they differ.
    /// </summary>
    string map_skin = "", m_selectId = "";

    public UIMarchSkinTransmogrification() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    enItemType Kind => viewData!["type"] is enItemType type ? type : enItemType.none;

    /// <param name="cb">Told of every change.</param>
    public static void Show(enItemType type, Action? cb) =>
        UIMgr.instance.ShowUI("MarchSkinTransmogrificationUI", JsonTree.Create("type", type, "cb", cb));

    public override void OnStart() => xButton("BtnUse").SetListener(_ => Use());

    public override void OnShow(XEvent e)
    {
        m_selectId = map_skin = Skins.GetMapSkin(Kind);
        xLabel("kind").SetTextKey(Kind switch
        {
            enItemType.CastleSkin => "wold_Transmogrification1",
            enItemType.MarchSkin => "wold_Transmogrification2",
            _ => "wold_Transmogrification3",
        });
        UpdateUI();
        // Needs the rows that UpdateUI has just named: skin 7 is sought as "skin7". If the skin in
        // force is no longer among the choices, the view stays where it is.
        if (xWidget<XList>("list").FirstOrDefault(cell => cell.gameObject.Name == Name(m_selectId)) is { } chosen)
            xWidget<ScrollView>("view").SetGameObjectOnView(chosen.gameObject, true);
    }

    /// <summary>Nothing certain, what everybody has, and the skins that are the player's for good, be it in his bag.</summary>
    IEnumerable<(string Skin, string Icon, string Name)> Choices()
    {
        yield return ("", "icon_EyeOutline@Stone", Localization.Get("skin_as_worn"));
        yield return (SkinKind.Default, MarchSkinController.GetDefaultSkinIcon(Kind),
            MarchSkinController.GetMarchSkinName(Kind, SkinKind.Default));
        // Without a table for this type, the two choices above are the whole list.
        foreach (var (item, skin) in (MarchSkinController.GetSkinCfg(Kind) ?? JsonTree.Empty).Rows)
        {
            var number = skin.GetInt("cate_id");
            // With time_limit 7 a skin is left out even when its item is in the bag. With 0, one
            // item in the bag is enough, activated or not.
            if (skin.GetInt("time_limit") <= 0 && (Skins.ActivatedPerpetualSkin(Kind, number) || Bag.GetItemCount(item) > 0))
                yield return ($"{number}", MarchSkinController.GetSkinIcon(Kind, number), Localization.Get(skin.GetString("name")));
        }
    }

    static string Name(string skin) => "skin" + skin;

    void UpdateUI()
    {
        xWidget<XList>("list").Fill(Choices(), (cell, choice) =>
        {
            cell.Name = Name(choice.Skin);
            cell.GetWidget<Sprite>("icon").SetSpriteName(choice.Icon);
            cell.GetWidget<Label>("name").SetText(choice.Name);
            cell.GetElement("select").SetActive(choice.Skin == m_selectId);
            cell.GetElement("btn_curUse").SetActive(choice.Skin == map_skin);
            cell.SetListener(_ =>
            {
                // Only marks the row; nothing is sent before BtnUse is pressed.
                m_selectId = choice.Skin;
                UpdateUI();
            });
        });
        var isNew = m_selectId != map_skin;
        xButton("BtnUse").SetTextKey(isNew ? "word_use" : "word_using");
        xButton("BtnUse").SetButtonSpriteName(isNew ? "button_teal" : "button_iron");
        xButton("BtnUse").IsEnabled = isNew;
    }

    void Use()
    {
        if (m_selectId == map_skin)
            return;
        // Kept apart because the player may click another row before the answer comes, and
        // m_selectId would then name a skin that was not sent.
        var chosen = m_selectId;
        Skins.SetMapSkin(Kind, chosen, WhileOpen(_ =>
        {
            map_skin = chosen;
            UpdateUI();
            (viewData!["cb"] as Action)?.Invoke();
        }));
    }
}
