namespace Crownmere;

/// <summary>Which posts of an alliance have which rights.</summary>
public sealed class UIUnionRights : XUI
{
    const int MostStars = 9;

    public UIUnionRights() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("Content").Fill(ConfigManager.GetTable("tolvar_clan_power")
            .Values.OfType<JsonTree>(), static (row, right) =>
        {
            row.GetWidget<Label>("RightsText").SetTextKey(right.GetString("power"));
            // The posts that have it come first.
            row.GetWidget<XList>("Stars")
                .Fill(Enumerable.Range(1, MostStars).TakeWhile(post => right.GetInt($"clan_salary_{post}") > 0),
                    static (_, _) => { });
        });
    }
}
