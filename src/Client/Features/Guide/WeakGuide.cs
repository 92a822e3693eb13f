namespace Crownmere;

/// <summary>A hint for players whom the guide leads no more: a row of the table "guide_weak3D". Each is given once.</summary>
public sealed class WeakGuide(string id, JsonTree row)
{
    /// <summary>These belong to an alliance; who joins another one hears them again.</summary>
    static readonly string[] s_allied = ["MG53", "MG54"];

    public string id { get; } = id;

    public JsonTree row { get; } = row;

    public string action => row.GetString("action");

    /// <summary>The hint with which this one is done too; taps don't end it then.</summary>
    public string depend_id => row.GetString("depend_id");

    /// <summary>The hint that goes on from here, as its condition has found out.</summary>
    public string nextStep { get; set; } = "";

    public bool IsDone
    {
        get => PlayerPrefs.GetInt(Key) == 1;
        set => PlayerPrefs.SetInt(Key, value ? 1 : 0);
    }

    string Key => $"{Player.GetString("lord.uid")}_weak_guide_{id}{(s_allied.Contains(id) ? "_" + Alliance.gid : "")}";

    public string Param(int index, string column = "actionParam") => row.GetStringList(column).ElementAtOrDefault(index) ?? "";
}
