/*
 * Sets a material in OnStart and restores it in OnStop if the unit still lives. The playback
 * record gets both steps even when the battle runs without graphics.
 */
namespace Crownmere;

/// <summary>Gives its unit another surface for a while, such as stone or ice.</summary>
public sealed class MaterialEffect(JsonTree prop) : XObjectEffect(prop)
{
    /// <summary>
    /// Read once, so that setting and restoring use the same slot, 1 or 0.
    /// </summary>
    readonly bool m_adds = prop.GetInt("add_material") == 1;

    MaterialController Surface => master.CheckAddComponent<MaterialController>();

    protected override void OnStart()
    {
        var material = prop.GetString("material");
        if (!BattleMgr.isNoGraphics)
            Surface.SetMaterial(material, m_adds ? 1 : 0);
        GlobalManager.playbackRecorder.RecordSetMaterial(master, material, m_adds);
    }

    protected override void OnStop()
    {
        if (master.IsAlive())
        {
            if (!BattleMgr.isNoGraphics)
                Surface.RestoreMaterial(m_adds ? 1 : 0);
            GlobalManager.playbackRecorder.RecordRestoreMaterial(master, m_adds);
        }
    }
}
