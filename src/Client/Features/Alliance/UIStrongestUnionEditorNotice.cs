/*
 * Edits one of two alliance texts, picked by the type given to Show: "outer" for the public
 * declaration, anything else is treated as the inner notice. OnShow sets title and character limit
 * for that type, then asks the server for the alliance and hands the stored text to the draft that
 * OnStart built around the field. Save checks the line count and length before sending, and
 * OnSaved refreshes the pages that show the text.
 */
namespace Crownmere;

/// <summary>Writes the notice for the members, or the declaration that everybody reads.</summary>
public sealed class UIStrongestUnionEditorNotice : XUI
{
    const string Name = "StrongestUnionEditorNoticeUI", Outer = "outer";
    /// <summary>
    /// Compared with the number of line breaks: 14 breaks make 15 lines and pass, 15 breaks make a
    /// sixteenth line and are refused.
    /// </summary>
    const int MostLines = 15;

    string type = "";

    public UIStrongestUnionEditorNotice() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TextInput Field => xWidget<TextInput>("InputeContentBg");

    Draft m_draft = null!;

    /// <param name="message">"inner" for the members, "outer" for everybody.</param>
    public static void Show(string message) => UIMgr.instance.ShowUI(Name, JsonTree.Create("message", message));

    public override void OnStart()
    {
        Field.OnChange.Add(CheckContentLength);
        m_draft = new(Field);
        xButton("SaveBtn").SetListener(_ => Save());
    }

    public override void OnShow(XEvent e)
    {
        type = e.ps.GetString("message");
        xLabel("title").SetTextKey(type == Outer ? "clan_function_94" : "clan_function_93");
        Field.SetInputCharacterLimitByCfg(type == Outer ? "group_announcement" : "group_announcement_center");
        m_draft.Begin("");
        // The limit depends on the type, so the counter is written here without waiting for the
        // player to type.
        CheckContentLength();
        Alliance.GetMyUnionInfo(WhileOpen(reply =>
        {
            // The first argument joins type and alliance, so notice and declaration, or the texts
            // of two alliances, don't share one.
            if (reply.GetSubJsonTree("group") is { } group)
                m_draft.Begin($"{type} {Alliance.gid}", TranslateMgr.RemoveTid(group.GetString(type == Outer ? "outer_message" : "inner_message")) ?? "");
        }));
    }

    void CheckContentLength() => xLabel("LimitLbl").SetText(XUtil.OutOf(Field.Value.Length, Field.CharacterLimit));

    /// <summary>
    /// A text that ChatController counts as saying nothing is sent as an empty string.
    /// </summary>
    void Save()
    {
        if (Field.Value.Count(static letter => letter == '\n') >= MostLines)
            UIMgr.instance.ShowMessage("Maincity_1_94");
        else if (Field.Value.Length > Field.CharacterLimit)
            UIMgr.instance.ShowMessage("ask_41");
        else
            Alliance.SetMessage(ChatController.SaysNothing(Field.Value) ? "" : Field.Value, type == Outer ? Outer : "inner", WhileOpen(OnSaved));
    }

    void OnSaved(JsonTree info)
    {
        UIMgr.instance.ShowMessage("Maincity_1_33");
        UIMgr.instance.OnEvent(UIOthersStrongestUnion.Name, "UpdataUnionInfo");
        UIMgr.instance.OnEvent(UIStrongestUnion.Name, "UpdataMessageInfo", new JsonTree());
        CloseUI();
    }
}
