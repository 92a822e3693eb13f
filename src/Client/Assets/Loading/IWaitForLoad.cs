using System.Collections;

namespace Crownmere;

/// <summary>The base of everything that loads over several frames. To wait for one, yield each thing that it enumerates.</summary>
public class IWaitForLoad : IEnumerable
{
    public enum STATE
    {
        UNLOADED,
        LOADING,
        LOADED,
        ERROR,
    }

    protected STATE m_state;
    protected string m_error = "ok";

    public STATE state => m_state;

    public bool isLoadOver => m_state is STATE.LOADED or STATE.ERROR;

    public string error => m_error;

    /// <summary>From 0 to 1.</summary>
    public virtual float progress => isLoadOver ? 1 : 0;

    /// <summary>What loading screens say meanwhile.</summary>
    public virtual string loading_desc => m_state == STATE.ERROR ? m_error : m_state.ToString();

    /// <summary>Requests with the same path wait for each other, so that the later one finds the object in the cache.</summary>
    internal virtual string WaitingPath => "";

    /// <summary>Yields nothing while the load runs, then the request itself.</summary>
    public virtual IEnumerator GetEnumerator()
    {
        while (!isLoadOver)
            yield return null;
        yield return this;
    }

    public virtual IEnumerator StartLoad()
    {
        yield return 0;
    }

    public void SetCancelled() => m_state = STATE.ERROR;

    protected void Fail(string error) => (m_error, m_state) = (error, STATE.ERROR);
}
