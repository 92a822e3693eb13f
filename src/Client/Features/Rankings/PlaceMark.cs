namespace Crownmere;

/// <summary>What tells a place in any ranking: a medal for the first three, a number for all others.</summary>
static class PlaceMark
{
    public static string SpriteOf(int place) => place switch { 1 => "1st", 2 => "2nd", _ => "3rd" };

    /// <summary>Shows either the medal of a place or a text, by the names that the row has for them.</summary>
    public static void Show(GameObject row, string icon, string label, int place, bool hasMedal, string text)
    {
        if (row.GetComponent<PrizeRow>() is { } prizes)
            prizes.Podium = hasMedal && place is >= 1 and <= 3 ? place : 0;
        row.GetElement(icon).SetActive(hasMedal);
        if (hasMedal)
            row.GetWidget<Sprite>(icon).SetSpriteName(SpriteOf(place));
        row.GetElement(label).SetActive(!hasMedal);
        row.GetWidget<Label>(label).SetText(text);
    }

    public static void Show(GameObject row, string icon, string label, int place) =>
        Show(row, icon, label, place, place is >= 1 and <= 3, $"{place}");

    /// <summary>A range of places, such as "4-10".</summary>
    public static void Show(GameObject row, string icon, string label, int from, int to) =>
        Show(row, icon, label, from, from == to && from is >= 1 and <= 3, from == to ? $"{from}" : $"{from}-{to}");

    /// <summary>Lays a row on the ground of its place.</summary>
    public static void ShowGround(GameObject row, int place)
    {
        if (Elements.Find<PictureBox>(row, "bg") is { } ground)
            ground.Texture = ResourceManager.LoadTexture($"texture/ui_big/bg_paihangdi{(place is >= 1 and <= 3 ? place : 4)}");
    }
}
