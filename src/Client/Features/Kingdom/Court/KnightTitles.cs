/*
 * Draws one row for each knight title and lets a ruler give it or take it back. A subclass hands
 * the server's view to ShowTitles, which keeps its "title_list" in Titles and fills the list from
 * it. Clicks run through Give or Remove, which end in the subclass's Appoint or OnRemoved. The
 * checks IsResting and IsKnight read the same Titles, so they know only what the last ShowTitles
 * brought.
 */
namespace Crownmere;

/// <summary>The base of both lists of knights' titles: a "union_title" for each that the king's alliance gives.</summary>
public abstract class KnightTitles : XUI
{
    protected const string King = "3";

    protected KnightTitles() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Who holds what: a record with "uidk" and, until when it can't be given, "e_t".</summary>
    protected JsonTree Titles { get; private set; } = JsonTree.Empty;

    /// <summary>Whether the player gives and takes titles here.</summary>
    protected abstract bool IsRuler { get; }

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ =>
        {
            var (rest, castle) = (ConfigManager.rules.GetInt("empire_title_cd"), ConfigManager.rules.GetInt("empire_title_castle_limit"));
            UIRule.Show(-1, Localization.Get("tarotKnightsDesc", rest / Span.Minute, castle), "word_ruleDescription");
        });
    }

    protected void ShowTitles(JsonTree view)
    {
        Titles = view.GetTree("title_list");
        UpdateKingdomTitles();
    }

    protected static string NameOf(string title) => Localization.Get("tarot_knights_title_" + title);

    /// <summary>
    /// "e_t" is a moment, not a length: with 1000 there and Now at 940 the title rests for 60 more,
    /// and at 1000 it is free.
    /// </summary>
    protected bool IsResting(string title) => Titles.GetInt(title + ".e_t") > Now;

    /// <summary>Whether a lord is a knight already; the player is told so.</summary>
    protected bool IsKnight(string uidk)
    {
        // Looks through the whole answer, so the holder of the title King counts too, though the
        // list leaves that title out.
        var isKnight = Titles.Values.OfType<JsonTree>().Any(knight => knight.GetString("uidk") == uidk);
        if (isKnight)
            UIMgr.instance.ShowMessage("err_code_10012");
        return isKnight;
    }

    protected abstract void Appoint(string title);

    /// <summary>A title is free again.</summary>
    protected abstract void OnRemoved();

    void UpdateKingdomTitles() => xWidget<XList>("list").Fill(
        ConfigManager.GetTable("tarot_knights_title").GetKeys().FindAll(static id => id != King), (row, id) =>
    {
        var (holder, rest) = (Titles.GetSubJsonTree(id), Titles.GetInt(id + ".e_t") - Now);
        // A record alone doesn't make a title held: one without a "uidk", or with an empty one,
        // counts as free.
        var isHeld = holder?.GetString("uidk") is { Length: > 0 };
        row.Name = id;
        row.GetWidget<Label>("name").SetText(NameOf(id));
        row.GetWidget<Sprite>("icon").SetSpriteName("tarot_knights_title_" + id, 64, 64);
        row.GetWidget<Label>("buff").SetText(WorldMap.GetTarotKnightsTitleBuffStr(id, Tints.Better, Tints.Worse, false));
        row.GetWidget<Label>("owner").SetText(isHeld ? Localization.Get("Maincity_92", Markup.Escape(holder!.GetString("name"))) : "");
        row.GetElement("timeSp").SetActive(rest > 0);
        // At the end of the clock the whole list is drawn again from the same Titles, without a
        // new request.
        if (rest > 0)
            row.GetWidget<XCountdown>("timeSp/Label").StartCountdown(rest, UpdateKingdomTitles, false);
        // At most one of the two buttons gets an action: appointing needs a free title, removing a
        // held one, and both need a ruler.
        row.GetElement("btn_appoint").LeadTo(!IsRuler || isHeld ? null : () => Give(id));
        row.GetElement("btn_appoint").SetPossible(rest <= 0);
        row.GetElement("btn_remove").LeadTo(!IsRuler || !isHeld ? null : () => Remove(id));
    });

    void Give(string title)
    {
        // Asked again at the click, as the row may have been drawn at another moment.
        if (IsResting(title))
            UIMgr.instance.ShowMessageBox(Localization.Get("nominate_tips2"));
        else
            Appoint(title);
    }

    void Remove(string title) => UIMgr.instance.ShowOKCancelMessageBox("tarotKnightsAch2", () =>
        Activities.CleanTarotKnightsTitle(title, WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("clan_power31");
            OnRemoved();
        })));
}
