namespace Crownmere;

/// <summary>Numbers in place of the names that stand in every entry of a battle record.</summary>
static class RecordKeys
{
    /// <summary>The number of a name is its place here, from 1. Records on file rely on the order.</summary>
    static readonly string[] s_names =
    [
        "uid", "animation", "restart", "ps", "record_type", "tick", "value", "rage", "heal", "dmg", "fx", "del_fx", "flow_tip_id",
        "flow_tip_buf", "flow_tip_obj", "text", "template", "color", "font_size", "pos", "keep_time", "angle", "hitfly", "hitback",
        "bounce", "height", "floating_time", "points", "circle_move", "frozen", "hidden", "cancel_hidden", "set_pos", "charge",
        "stop_charge", "update_charge", "target", "target_uid", "dist", "speed", "move_to_front_line", "move_to_pos", "stop_move",
        "change_speed", "teleport", "death", "create_corpse", "destroy_corpse", "id", "level", "quality", "sub_quality", "skill",
        "xobject", "master", "state", "camera", "scale", "s_uid", "cancel_scale", "forward", "result", "winner", "line_move",
        "prefix_text", "delay", "is_reborn", "set_material", "restore_material", "material_name", "is_add_material", "total_hp",
    ];

    static readonly Dictionary<string, string> s_numbers = s_names.Index().ToDictionary(name => name.Item, name => $"{name.Index + 1}");

    static readonly Dictionary<string, string> s_byNumber = s_numbers.ToDictionary(pair => pair.Value, pair => pair.Key);

    /// <summary>The number of a name, or nothing for a name without one.</summary>
    public static string Number(string name) => s_numbers.GetValueOrDefault(name, "");

    public static JsonTree Encode(JsonTree entry) => Rename(entry, s_numbers);

    public static JsonTree Decode(JsonTree entry) => Rename(entry, s_byNumber);

    static JsonTree Rename(JsonTree entry, Dictionary<string, string> names)
    {
        var renamed = new JsonTree();
        foreach (var (key, value) in entry)
            renamed.SetObject(names.GetValueOrDefault(key, key), value, onekey: true);
        return renamed;
    }
}
