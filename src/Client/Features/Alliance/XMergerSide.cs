namespace Crownmere;

/// <summary>
/// One of two alliances that may become one, beside the other. The layout part is "merger_side":
/// <code>xWidget&lt;XMergerSide&gt;("apply").Show(offer.GetSubJsonTree("apply"), "combine_appli_04");</code>
/// </summary>
public sealed class XMergerSide : XUIBehaviour
{
    /// <param name="side">The alliance: "g_name", "cu_name", "member", "wonder"…</param>
    /// <param name="role">The text key of its part in the offer.</param>
    public void Show(JsonTree? side, string role)
    {
        side ??= JsonTree.Empty;
        xWidget<Sprite>("badge").SetSpriteName(side.GetString("g_img"));
        xLabel("role").SetTextKey(role);
        xLabel("alliance").SetText(NameOf(side, "g_name"));
        xLabel("alliance").SetListener(_ => UIOthersStrongestUnion.Show(side.GetString("gid"), false, false));
        var wonders = side.GetSubJsonTreeList("wonder")
            .Select(static held => (Held: held, Row: WorldController.GetWonderCfg(held.GetString("wonderId"))))
            .Where(static wonder => wonder.Row is not null).ToList();
        var points = wonders.Count(static wonder => Kind(wonder.Row) == WonderType.CheckPoint);
        List<(string Name, string Value)> facts =
        [
            (Localization.Get("combine_leader"), Markup.Escape(side.GetString("cu_name"))),
            (Localization.Get("clan_number"), $"{side.GetInt("member")}/{side.GetInt("maxmember")}"),
            (Localization.Get("combine_appli_06"), AllianceCard.Language(side.GetString("flag"))),
            (Localization.Get("combine_appli_07"), $"{points}"),
            .. wonders.Where(static wonder => Kind(wonder.Row) != WonderType.CheckPoint).SelectMany(static wonder =>
                Effects(wonder.Held, Kind(wonder.Row)).Prepend(Localization.Get(wonder.Row!.GetString("name_key")) + ":"))
                .Select(static line => (line, "")),
        ];
        xWidget<XList>("facts").Fill(facts, static (row, fact) =>
        {
            row.GetWidget<Label>("label_key").SetText(fact.Name);
            row.GetWidget<Label>("value").SetText(fact.Value);
        });
    }

    /// <summary>An alliance, or its leader ("cu_name"), with its short name.</summary>
    public static string NameOf(JsonTree? side, string name) =>
        XPlayerName.WithTag(side?.GetString("g_s_name"), side?.GetString(name) ?? "");

    static WonderType Kind(JsonTree? row) => (WonderType)(row?.GetInt("type") ?? 0);

    /// <summary>What a wonder brings; temples have their blessings.</summary>
    static IEnumerable<string> Effects(JsonTree held, WonderType kind) => kind is WonderType.Temple or WonderType.TypeAncientTemple
        ? EffectLine.OfBlessings(held.GetIntList("buff_ids")).Select(static line => $"{line.Name} +{line.Amount}")
        : TitleController.GetEffectsDesc(held.GetString("wonderId"), 0);
}
