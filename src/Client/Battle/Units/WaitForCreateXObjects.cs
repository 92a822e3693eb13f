using System.Collections;

namespace Crownmere;

/// <summary>Creates the fighters of one side, side by side, and hands them over in the order of their records.</summary>
public class WaitForCreateXObjects(GameObject master, List<JsonTree> pss, Vector3 pos, Quaternion orient) : WaitForCreateUnits(pss)
{
    public WaitForCreateXObjects(GameObject master, List<JsonTree> pss) : this(master, pss, Vector3.Zero, Quaternion.Identity) { }

    protected override IEnumerator Create(JsonTree ps) => ObjectBuilder.CreateXObjectAsync(master, ps, pos, orient);
}

/// <summary>Creates the monsters of one side, side by side.</summary>
public sealed class WaitForCreateMonsters(GameObject master, List<JsonTree> pss, Vector3 pos, Quaternion orient)
    : WaitForCreateXObjects(master, pss, pos, orient)
{
    readonly (GameObject Master, Vector3 Pos, Quaternion Orient) m_place = (master, pos, orient);

    public WaitForCreateMonsters(GameObject master, List<JsonTree> pss) : this(master, pss, Vector3.Zero, Quaternion.Identity) { }

    protected override IEnumerator Create(JsonTree ps) => ObjectBuilder.CreateMonsterAsync(m_place.Master, ps, m_place.Pos, m_place.Orient);
}

/// <summary>Creates units that only show a recorded battle.</summary>
public sealed class WaitForCreateXViewObjects(GameObject master, List<JsonTree> pss) : WaitForCreateUnits(pss)
{
    protected override IEnumerator Create(JsonTree ps) => ObjectBuilder.CreateXViewObjectAsync(master, ps);
}
