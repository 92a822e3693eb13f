namespace Crownmere;

/// <summary>Gives its unit another surface for a while, such as stone or ice.</summary>
public sealed class MaterialEffect(JsonTree prop) : XObjectEffect(prop)
{
    readonly int m_adds = prop.GetInt("add_material");

    protected override void OnStart()
    {
        base.OnStart();
        if (!BattleMgr.isNoGraphics)
            master.GetMaterialController().SetMaterial(prop.GetString("material"), m_adds);
    }

    protected override void OnStop()
    {
        if (!BattleMgr.isNoGraphics && master.IsAlive())
            master.GetMaterialController().RestoreMaterial(m_adds);
        base.OnStop();
    }
}
