/*
 * Shows faces and frames on two tabs of one list, with a larger view in the middle. Show fetches
 * the data before the window opens, and Learn splits it into the two trees that the rest reads.
 * UpdateUI fills the list for the current tab and then calls UpdateMainArea, which works out name,
 * price and buttons from m_avatar and the given frame.
 */
namespace Crownmere;

/// <summary>The faces that belong to no hero, which can be bought, and a look at all frames.</summary>
public sealed class UILordHead : XUI
{
    const string Faces = "head", Frames = "border";

    JsonTree m_avatarbox = JsonTree.Empty, m_avatarList = JsonTree.Empty;

    /// <summary>The face in the middle.</summary>
    string m_avatar = "";

    public UILordHead() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Toggle => xWidget<UIToggleEx>("Toggle");

    /// <summary>
    /// Without a live tab the name is null, which differs from Frames, so faces are the fallback.
    /// </summary>
    bool IsFaces => Toggle.currentTab.Alive()?.gameObject.Name != Frames;

    public static void Show() => MainActorController.LordHeadViwe(static info => // sic
        UIMgr.instance.ShowUI("LordHeadUI", JsonTree.Create("data", info)));

    public override void OnStart()
    {
        Toggle.SetListener(UpdateUI);
        xButton("buyBtn").SetListener(_ => Buy());
    }

    public override void OnShow(XEvent e)
    {
        Learn(e.ps.GetTree("data"));
        // A face picked before is kept; just an empty choice falls back to an id from the list.
        if (m_avatar == "")
            m_avatar = JsonTreeEx.GetId(m_avatarList) ?? "";
        Toggle.SetTab(Faces, true);
    }

    void Learn(JsonTree view) => (m_avatarbox, m_avatarList) = (view.GetTree("avatar_box_list"), view.GetTree("avatar_list"));

    void UpdateUI()
    {
        xWidget<XList>("list").Fill((IsFaces ? m_avatarList : m_avatarbox).GetKeysArray(), (row, id) =>
        {
            row.Name = id;
            row.GetWidget<XLordHeadIcon>("face").SetSelfHead();
            // On the face tab the id is a face's, so it must not be passed on as a frame.
            row.GetWidget<XLordHeadIcon>("face").SetBorder(IsFaces ? "" : id);
            row.GetElement("select").SetActive(IsFaces && id == m_avatar);
            row.SetListener(_ =>
            {
                if (IsFaces)
                {
                    // The refill moves the mark and redraws the middle. A tapped frame is never
                    // marked, so there the middle alone changes.
                    m_avatar = id;
                    UpdateUI();
                }
                else
                    UpdateMainArea(id);
            });
        });
        UpdateMainArea("");
    }

    /// <param name="border">The frame round the face; empty for none.</param>
    void UpdateMainArea(string border)
    {
        var face = m_avatarList.GetTree(m_avatar);
        var row = MainActorController.GetHeadBorderItem(border);
        var price = face.GetInt("need_item.D");
        // A face with price 50 that isn't owned can be bought; with price 0, or on the frame tab,
        // buyBtn stays hidden.
        var isForSale = IsFaces && price > 0 && face.GetInt("status") == LookRules.NotOwned;
        xWidget<XLordHeadIcon>("mainIcon").SetSelfHead();
        xWidget<XLordHeadIcon>("mainIcon").SetBorder(border);
        xLabel("borderName").SetText(Localization.Get(row is null
            ? ""
            : row.GetString("item") is { Length: > 0 } item ? "item_name_" + item : row.GetString("name")));
        xSubObject("tip").SetActive(!IsFaces);
        xSubObject("useBtn").SetActive(IsFaces && !isForSale);
        xSubObject("buyBtn").SetActive(isForSale);
        xWidget<PriceTag>("buyBtn").Show("D", price);
    }

    /// <summary>
    /// The id must be a number, since int.Parse throws on other text. After the purchase
    /// m_avatarList still holds the old status, so the view is fetched again and learnt before the
    /// list is refilled.
    /// </summary>
    void Buy() => Lord.BuyLordHead(int.Parse(m_avatar), WhileOpen(_ =>
    {
        UIMgr.instance.ShowMessage("Maincity_352");
        Lord.SetLordAvatar(m_avatar);
        UIMgr.instance.OnEvent("UIMainUI", "UpdateLord");
        UpdateMainArea("");
        MainActorController.LordHeadViwe(WhileOpen(info => // sic
        {
            Learn(info);
            UpdateUI();
        }));
    }));
}
