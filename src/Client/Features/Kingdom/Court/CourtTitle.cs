namespace Crownmere;

/// <summary>A title that a ruler gives, as the part "court_title" shows it. What is null can't be done with it now.</summary>
/// <param name="Name">How it is called, and who holds it.</param>
/// <param name="Holder">Whose face is shown; null while nobody holds it.</param>
/// <param name="Effects">What it brings.</param>
/// <param name="IsGain">Whether it helps.</param>
/// <param name="FreeAt">When it can be given again.</param>
/// <param name="Give">Gives it.</param>
/// <param name="Choose">Lets the ruler look for somebody who shall have it.</param>
/// <param name="Visit">Shows who holds it.</param>
/// <param name="Sign">A picture of the holder who has no face.</param>
sealed record CourtTitle(string Name, JsonTree? Holder, string Effects, bool IsGain, int FreeAt = 0,
    Action? Give = null, Action? Choose = null, Action? Cancel = null, Action? Visit = null, string Sign = "")
{
    /// <param name="picture">What the pictures of the titles are called before their numbers.</param>
    /// <param name="read">Is asked again when a title can be given again.</param>
    public static void ShowAll(XList? list, IReadOnlyList<string> titles, string picture, Func<string, CourtTitle> read) =>
        list.Fill(titles, (row, id) =>
    {
        var title = read(id);
        var rest = title.Holder is null ? title.FreeAt - Now : 0;
        row.Name = id;
        row.GetWidget<Sprite>("Icon").SetSpriteName(picture + id, 64, 64);
        row.GetWidget<Sprite>("family").SetSpriteName(title.IsGain ? "bg_lan" : "bg_hong");
        row.GetWidget<Label>("Name").SetText(title.Name);
        row.GetWidget<Label>("Effects").SetText(title.Effects);
        if (title.Sign == "")
            Ruler.ShowFace(row.GetWidget<XLordHeadIcon>("LordHeadNew"), title.Holder);
        else
            row.GetWidget<XLordHeadIcon>("LordHeadNew").SetIcon(title.Sign);
        row.SetListener(rest > 0 || title.Choose is not { } choose ? null : _ => choose());
        row.GetElement("GiveTitle").LeadTo(rest > 0 ? null : title.Give);
        row.GetElement("Choose").LeadTo(rest > 0 ? null : title.Choose);
        row.GetElement("CancelTitle").LeadTo(title.Cancel);
        row.GetElement("GoTo").LeadTo(title.Visit);
        var clock = row.GetWidget<XCountdown>("CdTime");
        clock.StopCountDown();
        clock.gameObject.SetActive(rest > 0);
        if (rest > 0)
            clock.StartCountdown(rest, () => ShowAll(list, titles, picture, read));
    });
}
