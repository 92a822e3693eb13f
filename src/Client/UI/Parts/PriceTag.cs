namespace Crownmere;

/// <summary>
/// What a button costs: a sign and a number, alone in the middle or below its text. What the player can't pay is red on iron, and a click
/// tells him so.
/// </summary>
public sealed class PriceTag : XUIBehaviour, ITouched
{
    const string Dark = "button_menu";

    const int Gap = 6, Edge = 8, Middle = 2, Above = 14, Below = -9;

    /// <summary>Prices that must be smaller than this to fit beside each other can't be read.</summary>
    const float LeastScale = 0.85f;

    /// <summary>Set by the layout.</summary>
    public Label? Text, Number;

    public Sprite? Sign;

    string m_id = "", m_plate = "";
    long m_amount;
    float m_size;

    /// <inheritdoc/>
    public bool MustBeSeen => Number!.gameObject.ActiveSelf;

    /// <summary>Where quick taps lead from level to level, each costs a little more, but always the same good.</summary>
    string ITouched.Offer => !MustBeSeen ? "" : GetComponent<Button>()!.IsQuick ? Sign!.SpriteName : $"{Sign!.SpriteName} {Number!.Text}";

    public override void OnStart() => RefreshOn("user_info.score", "bagView.item_list");

    /// <summary>The colour of a price on its button: what the player can't pay is red.</summary>
    public static Color ColorOf(bool isAffordable) => isAffordable ? Palette.Vellum : Palette.Crimson.Tone(0.3f);

    /// <param name="id">A resource, a currency or an item.</param>
    /// <param name="amount">0 is free.</param>
    public void Show(string id, long amount)
    {
        Show(ZemItemController.GetItemIcon(id), amount, Cost.Owned(id) >= amount);
        (m_id, m_amount) = (id, amount);
    }

    /// <summary>Shows a price where only the page knows how much of it the player has.</summary>
    /// <param name="sign">A sprite.</param>
    /// <param name="full">What it would cost without a bonus, crossed out.</param>
    public void Show(string sign, long amount, bool isAffordable, long full = 0)
    {
        m_id = "";
        var isFree = amount < 1;
        Sign!.SetSpriteName(sign);
        Write(isFree ? Localization.Get("word_freeofcharge") : XUtil.ToFormatString(amount, 1),
            !isFree && full > amount ? $"[s]{XUtil.ToFormatString(full, 1)}[/s]  " : "");
        Number!.Color = ColorOf(isAffordable);
        SetPlate(isAffordable);
        Lay(!isFree, true);
    }

    /// <summary>Diamonds for what the player lacks or has chosen, if there are any.</summary>
    public void ShowIfAny(long diamonds)
    {
        if (diamonds > 0)
            Show("D", diamonds);
        else
            Hide();
    }

    /// <summary>Leaves only the button's text.</summary>
    public void Hide()
    {
        m_id = "";
        SetPlate(true);
        Lay(false, false);
    }

    /// <summary>Goods come and go while the player thinks about it.</summary>
    protected override void Refresh()
    {
        if (m_id != "")
            Show(m_id, m_amount);
    }

    /// <summary>What is too long for the button goes without the full price, and else is written a little smaller.</summary>
    void Write(string price, string full)
    {
        var room = GetComponent<Widget>()!.Width - 2 * Edge - Sign!.Width - Gap;
        if (m_size == 0)
            m_size = Number!.FontSize;
        Number!.FontSize = m_size;
        Number.SetText(full + price);
        if (Number.Width * LeastScale > room)
            Number.SetText(price);
        Number.FontSize = m_size * Math.Min(1, (float)room / Number.Width);
    }

    void SetPlate(bool isAffordable)
    {
        var button = GetComponent<Button>()!;
        if (button.NormalSprite != Dark)
            m_plate = button.NormalSprite;
        button.SetButtonSpriteName(isAffordable ? m_plate : Dark);
    }

    void Lay(bool hasSign, bool hasNumber)
    {
        Sign!.gameObject.SetActive(hasSign);
        Number!.gameObject.SetActive(hasNumber);
        UIGridEx.RowLayout(GetComponent<Widget>(), hasSign ? [Sign, Number] : [Number], true, Gap, 0, Pivot.Center, false);
        MoveTo(Sign, Text is null ? Middle : Below);
        MoveTo(Number, Text is null ? Middle : Below);
        if (Text is not null)
            MoveTo(Text, hasNumber ? Above : Middle);

        static void MoveTo(Widget part, int y) => part.gameObject.LocalPosition = part.gameObject.LocalPosition with { Y = y };
    }
}
