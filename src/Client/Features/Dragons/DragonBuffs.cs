namespace Crownmere;

/// <summary>Shows what a dragon gives, in lists of the part "icon_change".</summary>
static class DragonBuffs
{
    public static void Show(XList list, JsonTree buffs) => list.Fill(buffs.GetKeys(), (row, key) =>
    {
        ShowPicture(row, key);
        row.GetComponent<Change>()!.Show(buffs.GetString(key + ".name"), "", buffs.GetString(key + ".value"), 0);
    });

    /// <param name="next">What there will be, by the same keys.</param>
    public static void Compare(XList list, JsonTree now, JsonTree next) => list.Fill(now.GetKeys(), (row, key) =>
    {
        ShowPicture(row, key);
        row.GetComponent<Change>()!.Show(now.GetString(key + ".name"), now.GetString(key + ".value"), next.GetString(key + ".value"),
            next.GetFloat(key + ".val").CompareTo(now.GetFloat(key + ".val")));
    });

    /// <param name="key">"power", or a bonus such as "29_atk_a": what it is follows whom it reaches.</param>
    static void ShowPicture(GameObject row, string key) =>
        row.GetWidget<Sprite>("icon").SetSpriteName("build_fx_" + (key == "power" ? "strength" : key[(key.IndexOf('_') + 1)..]));
}
