namespace Crownmere.Server;

/// <summary>How the court of a kind of ruler differs from others.</summary>
/// <param name="Key">Where a kingdom keeps it.</param>
/// <param name="Titles">The table of its titles.</param>
/// <param name="Top">The ruler's own title.</param>
/// <param name="Worn">Where a lord's record has his title.</param>
/// <param name="Names">How the text keys of its titles begin.</param>
/// <param name="Gifts">The table of its gifts, and the "type" of those that it has.</param>
sealed record CourtKind(string Key, string Titles, string Top, string Worn, string Names, (string Table, int Type) Gifts = default);

/// <summary>
/// The court of a ruler: who holds each of its titles, when those that are free can be given again, and who has had its gifts. All begins
/// anew with the next ruler.
/// </summary>
/// <param name="state">What its kingdom keeps of it.</param>
sealed class Court(JsonTree state, CourtKind kind, int k)
{
    const string Titles = "titles", Gifts = "gifts";

    public CourtKind Kind => kind;

    public int K => k;

    /// <summary>"" while nobody rules.</summary>
    public string Ruler => HolderOf(kind.Top);

    /// <summary>The titles that were ever given.</summary>
    public List<string> Given => state.GetSubJsonTree(Titles)?.GetKeys() ?? [];

    public string HolderOf(string title) => state.GetString($"{Titles}.{title}.holder");

    /// <summary>The title that somebody holds.</summary>
    public string? TitleOf(string holder) => Given.Find(title => HolderOf(title) == holder);

    /// <summary>Since when somebody has held a title.</summary>
    public long Since(string title) => state.GetInt64($"{Titles}.{title}.since");

    /// <summary>From when on a title can be given again.</summary>
    public long FreeAt(string title) => state.GetInt64($"{Titles}.{title}.free");

    public List<string> ReceiversOf(string gift) => state.GetStringList($"{Gifts}.{gift}");

    public void Clear() => state.Clear();

    public void RenewGifts() => state.Remove(Gifts);

    /// <param name="holder">"" for nobody.</param>
    public void Set(string title, string holder, long now, long free) =>
        state.SetSubJsonTree($"{Titles}.{title}", JsonTree.Create("holder", holder, "since", now, "free", free));

    public void Reward(string gift, string receiver) => state.SetStringList($"{Gifts}.{gift}", [.. ReceiversOf(gift), receiver]);
}
