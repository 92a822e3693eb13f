using System.Collections;

namespace Crownmere;

/// <summary>A running routine with a result: the first value of type T that its steps yield.</summary>
public sealed class Coroutine<T>
{
    T? m_returnVal;
    Exception? m_error;

    internal Coroutine(Component obj, IEnumerator steps) => coroutine = obj.StartRoutine(InternalRoutine(steps));

    /// <summary>Yield this to wait for the end.</summary>
    public Routine coroutine { get; }

    public bool isOver { get; private set; }

    public T? Value => m_returnVal;

    public string? Error => m_error?.Message;

    IEnumerator InternalRoutine(IEnumerator steps)
    {
        while (Advance(steps))
            yield return steps.Current;
        isOver = true;
    }

    bool Advance(IEnumerator steps)
    {
        try
        {
            if (!steps.MoveNext())
                return false;
        }
        catch (Exception ex)
        {
            m_error = ex;
            GlobalManager.LogException(ex);
            return false;
        }
        if (steps.Current is not T result)
            return true;
        m_returnVal = result;
        return false;
    }
}
