/*
 * Lists the lines of equipment that have a joint effect, with the best piece the lord has for each
 * place. InitSuitConfig builds the lines from the configured pieces and lets Best choose one for
 * each site; ShowLine then draws a line with its pieces, its effects and a tip for all qualities.
 * The effect shown is that of the plainest of the chosen pieces, and it is coloured as active only
 * when the lord has a piece for all places.
 */
namespace Crownmere;

/// <summary>What six pieces of one line do together, and which of them the lord has.</summary>
public sealed class UIEquipSuitEffect : XUI
{
    const int suit_num = GearRules.Places;

    /// <summary>The best piece that the lord has for each place of a line, or the plainest that there is.</summary>
    readonly record struct Line(string Kind, Dictionary<int, (LordEquipData Piece, bool IsOwned)> Pieces)
    {
        public int Owned => Pieces.Values.Count(static piece => piece.IsOwned);

        /// <summary>
        /// Missing places count too, with the plainest piece there is. Five pieces of quality 4 and
        /// a missing one whose plainest is 1 give 1.
        /// </summary>
        public int Quality => Pieces.Values.Min(static piece => piece.Piece.Quality);
    }

    public UIEquipSuitEffect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("EquipSuitEffectUI", JsonTree.Empty);

    public override void OnStart() =>
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("setBuffRule"), "word_ruleDescription"));

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("list").Fill(InitSuitConfig(), ShowLine);
    }

    static JsonTree Rows(string kind) => ConfigManager.GetRow("lord_eq_suit_effect", kind);

    /// <summary>
    /// A kind without rows in the effect table is left out. The kind is turned into a text because
    /// it is the key of its row there.
    /// </summary>
    static List<Line> InitSuitConfig() => [.. Gear.GetAllLordEquipInCfg().Values
        .GroupBy(static piece => $"{(int)piece.EquipKind}").Where(static line => Rows(line.Key).Count > 0)
        .Select(static line => new Line(line.Key,
            line.GroupBy(static piece => piece.Site).ToDictionary(static place => place.Key, Best)))];

    static (LordEquipData Piece, bool IsOwned) Best(IEnumerable<LordEquipData> pieces)
    {
        // If he owns nothing for the place, this yields an empty value instead of failing, and the
        // next line falls back to the plainest piece, marked as not owned.
        var own = pieces.Where(static piece => Gear.HasEquip(piece.Id)).OrderByDescending(static piece => piece.Quality).FirstOrDefault();
        return own.IsEmpty() ? (pieces.MinBy(static piece => piece.Quality), false) : (Gear.GetEquipById(own.Id), true);
    }

    /// <summary>What a line does at a quality, one text for each effect.</summary>
    static IEnumerable<string> EffectsOf(string kind, string quality)
    {
        var effects = Effects.Sum(Rows(kind).GetSubJsonTree(quality));
        return effects.Keys.Select(key =>
            $"{Localization.Get("buff_name_" + key)} +{XUtil.ToPercent(effects.GetFloat(key))}");
    }

    static void ShowLine(GameObject row, Line line)
    {
        var (isWhole, quality) = (line.Owned == suit_num, $"{line.Quality}");
        var grade = Localization.Get("allSetValue2", EquipController.GetEquipQualityName(line.Quality, true, true));
        row.GetWidget<Label>("Name").SetTextKey(ConfigManager.GetConfig("lord_eq", line.Kind)?.GetString("key"));
        row.GetWidget<Label>("Num").SetText($"{grade} ({line.Owned}/{suit_num})");
        for (var site = 1; site <= suit_num; site++)
        {
            var place = row.GetElement($"Equips/{site}");
            var isKnown = line.Pieces.TryGetValue(site, out var piece);
            // Shown or hidden in both cases, since a line need not have a piece for each site.
            place.SetActive(isKnown);
            if (!isKnown)
                continue;
            var box = place.GetComponent<XZemViewBox>()!;
            box.SetLordEquipItem(piece.Piece);
            box.SetGray(!piece.IsOwned);
        }
        row.GetWidget<XList>("BuffList").Fill(EffectsOf(line.Kind, quality), (label, text) =>
            label.GetComponent<Label>().SetText(isWhole ? $"{Tints.Better}{text}[-]" : text));
        // The keys of the rows are qualities and must be whole numbers, as they are parsed for
        // their names. Only the quality that the lord has reached with a whole line is coloured.
        row.GetElement("TipBtn").SetTip(() => UITip.ShowTextTip(string.Join("\n", Rows(line.Kind).Keys.Select(each =>
        {
            var text = Localization.Get("allSetValue1", EquipController.GetEquipQualityName(int.Parse(each), false, true))
                + string.Join("  ", EffectsOf(line.Kind, each));
            return isWhole && each == quality ? $"{Tints.BetterOnDark}{text}[-]" : text;
        }))));
    }
}
