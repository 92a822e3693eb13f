/*
 * Exposes map display options as static properties, each backed by one DisplaySwitch. A read finds
 * the switch's row in the display_setting table, then picks either the stored choice or the
 * default; a write goes straight to PlayerPrefs. Nothing is cached here, so the next read follows
 * a changed table or store.
 */
namespace Crownmere;

/// <remarks>What the world map shows. The table says which of it the player may choose, and what holds otherwise.</remarks>
public sealed partial class OtherManager
{
    static readonly DisplaySwitch s_selfUnionMarch = new("SelfUnionMarch", "OnlyShowSelfAndUnionMarch", false);
    static readonly DisplaySwitch s_marchName = new("MarchName", "HideMarchName", false);
    static readonly DisplaySwitch s_marchEmo = new("MarchEmo", "HideMarchEmo", false);
    static readonly DisplaySwitch s_massMarch = new("MassMarch", "OnlyShowMassMarch", false);
    static readonly DisplaySwitch s_castleSkin = new("CastleSkin", "show_castle_skin", true);
    static readonly DisplaySwitch s_marchSkin = new("MarchSkin", "show_march_skin", true);
    static readonly DisplaySwitch s_castleFx = new("CastleFx", "show_castle_fx", true);

    public static bool OnlyShowSelfAndUnionMarch { get => s_selfUnionMarch.On; set => s_selfUnionMarch.On = value; }

    public static bool HideMarchName { get => s_marchName.On; set => s_marchName.On = value; }

    public static bool HideMarchEmo { get => s_marchEmo.On; set => s_marchEmo.On = value; }

    public static bool OnlyShowMassMarch { get => s_massMarch.On; set => s_massMarch.On = value; }

    public static bool ShowCastleSkin { get => s_castleSkin.On; set => s_castleSkin.On = value; }

    public static bool ShowMarchSkin { get => s_marchSkin.On; set => s_marchSkin.On = value; }

    /// <summary>Effects belong to skins and go with them.</summary>
    public static bool ShowCastleFx { get => ShowCastleSkin && s_castleFx.On; set => s_castleFx.On = value; }

    /// <summary>Whether the player may change a display.</summary>
    public static bool CheckDisplaySetUnlock(string type) => DisplaySwitch.Row(type)?.GetInt("open") == 1;

    sealed record DisplaySwitch(string Type, string Key, bool Default)
    {
        public bool On
        {
            get
            {
                var row = Row(Type);
                var standard = row is null ? Default : row.GetInt("default") == 1;
                // The stored choice counts only while open is 1. With default 1 and a stored 0,
                // open 0 gives true and open 1 gives false. Without a row the switch's own Default
                // holds, whatever is stored.
                return row?.GetInt("open") == 1 ? PlayerPrefs.GetInt(Key, standard ? 1 : 0) == 1 : standard;
            }
            // Stored even while the row isn't open. The key holds no player id, so players on this
            // device share the choice.
            set => PlayerPrefs.SetInt(Key, value ? 1 : 0);
        }

        /// <summary>
        /// Null when the table is missing or no row has this type; the first match wins.
        /// </summary>
        public static JsonTree? Row(string type) => ConfigManager.GetConfig("display_setting")?.Values
            .OfType<JsonTree>().FirstOrDefault(row => row.GetString("type") == type);
    }
}
