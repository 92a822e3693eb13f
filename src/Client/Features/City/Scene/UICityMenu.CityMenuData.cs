namespace Crownmere;

public sealed partial class UICityMenu
{
    /// <summary>A button of the menu: what it says, shows and does.</summary>
    public sealed class CityMenuData(string name, string icon_name, Action? cb, string type = "",
        Vector3 icon_scale = default, Vector3 icon_postion = default)
    {
        public const string TYPE_UPGRADE = "TYPE_UPGRADE";
        public const string TYPE_TRAIN_SOLDIER = "TYPE_TRAIN_SOLDIER";
        public const string TYPE_CURE_SOLDIER = "TYPE_CURE_SOLDIER";
        public const string TYPE_RESEARCH = "TYPE_RESEARCH";

        public string name { get; } = name;

        public string icon_name { get; } = icon_name;

        /// <summary>No scale means its natural size.</summary>
        public Vector3 icon_scale { get; } = icon_scale.LengthSquared() < 1e-10f ? Vector3.One : icon_scale;

        public Vector3 icon_postion { get; } = icon_postion; // sic

        public Action? cb { get; } = cb;

        /// <summary>What kind of button it is, for tasks that lead here; mostly none.</summary>
        public string type { get; } = type;

        /// <summary>Shows the red dot.</summary>
        public bool red { get; set; }
    }
}
