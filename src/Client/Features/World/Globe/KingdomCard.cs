namespace Crownmere;

/// <summary>What a kingdom's record says, in words: who rules it, and whether it takes newcomers.</summary>
readonly struct KingdomCard(JsonTree server)
{
    const int Protected = 1;

    /// <summary>Whether a kingdom takes lords from elsewhere, by its "kid_type".</summary>
    static readonly Dictionary<int, (string Color, string Text, string Sign)> s_status = new()
    {
        [Protected] = ("red", "Einwanderung_ban", "icon_Lock@Blood"), [2] = ("yellow", "Einwanderung_ent", "icon_DoorOpen@Gold"),
        [3] = ("green", "Einwanderung_land2", "icon_DoorOpen@Leaf"), [4] = ("red", "Einwanderung_land1", "icon_DoorClosed@Blood"),
        [5] = ("red", "Einwanderung_land3", "icon_Crown@Gold"),
    };

    bool IsEmpire => server.GetInt("is_empire") == 1;

    /// <summary>The king. Players' names are no markup.</summary>
    string Ruler => server.GetString("name") is not "" and var name ? Markup.Escape(name) : Localization.Get("Maincity_292");

    /// <summary>The alliance that holds the throne; empty for none.</summary>
    public string Union => server.GetString("gFName") is not "" and var name && !IsEmpire
        ? Markup.Escape($"[{server.GetString("gSName")}] {name}") : "";

    public string King
    {
        get
        {
            if (IsEmpire)
                return $"{Localization.Get("holycity_2")}: {Ruler}";
            var home = server.GetInt("cKid");
            return home != 0 && home != server.GetInt("kid")
                ? $"{Localization.Get("Maincity_295")} #{home} {Ruler}" : $"{Localization.Get("Maincity_293")} {Ruler}";
        }
    }

    public string Status =>
        !IsEmpire && s_status.TryGetValue(server.GetInt("kid_type"), out var status) ? Localization.Get(status.Text) : "";

    /// <summary>Who holds the throne, as a picture; the empire has a crown.</summary>
    public string Sign =>
        IsEmpire ? "icon_Crown@Gold" : s_status.TryGetValue(server.GetInt("kid_type"), out var status) ? status.Sign : "null";

    public Color StatusColor =>
        XColorTable.NameToColor(s_status.TryGetValue(server.GetInt("kid_type"), out var status) ? status.Color : "green");

    /// <summary>Its number, and whether the player belongs there; in a war between kingdoms that is said in red.</summary>
    public string Name(int own)
    {
        var name = Localization.Get("globe_kingdom", server.GetInt("kid"));
        var color = CrossWar.IsJoinCrossWar() ? Tints.Worse : Tints.Better;
        return server.GetInt("kid") != own || IsEmpire ? name : $"{name} {color}{Localization.Get("Maincity_294")}[-]";
    }

    /// <summary>Counts down until a young kingdom opens to others.</summary>
    /// <param name="line">A label with a countdown, which hides when there is nothing to count.</param>
    public void CountProtection(GameObject line)
    {
        var type = server.GetInt("kid_type");
        var left = server.GetInt("proEndTime") - Now;
        var clock = line.GetComponent<XCountdown>()!;
        clock.StopCountDown();
        line.SetActive(!IsEmpire && (type == Protected || type is 2 or 4 && left >= 0));
        if (!line.ActiveSelf)
            return;
        if (left <= 0)
        {
            End();
            return;
        }
        clock.before_string = Localization.Get(type == Protected ? "Maincity_296" : "Einwanderung_half") + " ";
        clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, End);

        void End()
        {
            clock.StopCountDown();
            line.SetActive(type == Protected);
            line.GetComponent<Label>().SetText(Localization.Get("Einwanderung_halfcount"));
        }
    }
}
