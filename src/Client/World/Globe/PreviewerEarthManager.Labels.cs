/*
 * Builds the label that stands beside a kingdom on the globe and fills it from that kingdom's
 * server data. MakeLabel creates the object and wires its click; Fill then writes the texts, signs
 * and button, and measures the plate last, because its height depends on which lines the earlier
 * steps left active. The start time alone doesn't make a kingdom hot: IsHotKingdom must also find
 * it at the end of m_earthList.
 */
namespace Crownmere;

/// <remarks>What stands beside each kingdom.</remarks>
public sealed partial class PreviewerEarthManager
{
    /// <summary>So long a kingdom counts as new, in seconds.</summary>
    const int New = 172800;

    /// <summary>
    /// Added once to the summed line heights to get the height of the plate.
    /// </summary>
    const int Edge = 12;

    GameObject MakeLabel(int kid)
    {
        var label = earth_kingdom_item.Build(UIRoot);
        label.Name = $"kingdomInfo{kid}";
        Fill(label, EarthOf(kid)!.ServerOf(kid));
        FollowDrags(label);
        label.SetListener(_ =>
        {
            // A click opens the kingdom only if TakeClick grants it.
            if (TakeClick())
                ClickKingdom(kid);
        }, "NULL");
        return label;
    }

    void Fill(GameObject label, JsonTree server)
    {
        var (kid, card) = (server.GetInt("kid"), new KingdomCard(server));
        label.GetElement("SelfFlag").SetActive(kid == CurKid);
        label.GetWidget<Label>("Kingdom").SetText(card.Name(CurKid));
        SetLine("Union", card.Union);
        SetLine("King", card.King);
        SetLine("ImmigrationLbl", card.Status);
        label.GetWidget<Label>("ImmigrationLbl").Color = card.StatusColor;
        card.CountProtection(label.GetElement("ProtectCountDown"));
        // The age must lie from 0 up to but not including New: 172799 seconds passes, while 172800
        // or a start still to come fails.
        label.GetElement("Hot").SetActive(Now - server.GetInt("start_time") is >= 0 and < New && IsHotKingdom(kid));
        ShowSign("nationalFlag", "flag_", server.GetString("gCountryCode"));
        ShowSign("EmpireTitle", "empire_title_", server.GetString("serverTitle"));

        var go = label.GetWidget<Button>("btn_goCross");
        go.SetTextKey(kid == CrossWarController.GetPreKid() ? "mine_go_home" : "war_enter");
        go.LeadTo(CrossWar.WayTo(kid));

        // Must follow the SetLine calls, as hidden lines add no height: three active lines of 20
        // give 12 + 60 = 72.
        var lines = label.GetElement("lines");
        lines.GetComponent<UIGridEx>()!.Reposition();
        label.GetWidget<Widget>("plate").Height = Edge
            + lines.Children.Where(static line => line.ActiveSelf).Sum(static line => line.GetComponent<Widget>()!.Height);

        // An empty text hides its line, which also takes it out of the plate's height.
        void SetLine(string name, string text)
        {
            label.GetElement(name).SetActive(text != "");
            label.GetWidget<Label>(name).SetText(text);
        }

        void ShowSign(string name, string picture, string id)
        {
            label.GetElement(name).SetActive(id != "");
            // Without an id the sprite keeps its name, so the bare prefix is never set as a
            // picture.
            if (id != "")
                label.GetWidget<Sprite>(name).SetSpriteName(picture + id);
        }
    }

    /// <summary>The newest kingdoms are the last two of the last globe.</summary>
    bool IsHotKingdom(int kid) => m_earthList[^1].Kingdoms.TakeLast(2).Contains(kid);
}
