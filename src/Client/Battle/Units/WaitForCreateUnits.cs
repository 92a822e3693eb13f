using System.Collections;

namespace Crownmere;

/// <summary>Creates several units of a battle at once and waits for all. A unit that can't be made leaves its entry empty.</summary>
public abstract class WaitForCreateUnits(List<JsonTree> pss) : IWaitForLoad
{
    readonly List<ReqContext> m_deps = [];

    /// <summary>How many are being made.</summary>
    public int count => m_deps.Count;

    /// <summary>How many were ready when last looked at.</summary>
    public int finished { get; private set; }

    public override float progress => m_state switch
    {
        STATE.UNLOADED => 0,
        STATE.LOADING => count == 0 ? 0 : (float)finished / count,
        _ => 1,
    };

    /// <summary>One entry for each record, in their order.</summary>
    public List<ReqContext> GetResults() => m_deps;

    /// <remarks>
    /// The records are prepared in their order before the first model has loaded, so the units' ids don't depend on the loading.
    /// </remarks>
    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        foreach (var ps in pss)
            m_deps.Add(new(ps, ObjectBuilder.instance.StartCoroutine<GameObject>(Create(ps))));
        while ((finished = m_deps.Count(static unit => unit.IsOver)) < count)
            yield return null;
        m_state = STATE.LOADED;
    }

    /// <summary>Steps that end with the unit of a record.</summary>
    protected abstract IEnumerator Create(JsonTree ps);

    /// <summary>A unit that is being made.</summary>
    public sealed class ReqContext(JsonTree ps, Coroutine<GameObject> wait)
    {
        public JsonTree ps { get; } = ps;

        /// <summary>The unit; none while it is being made, and when that failed.</summary>
        public GameObject? xo => wait.Value.Alive();

        internal bool IsOver => wait.isOver;
    }
}
