namespace Crownmere.App;

/// <summary>One playing of a sound.</summary>
abstract class Playing : IDisposable
{
    public bool IsPlaying { get; protected set; }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            if (IsPlaying) SetVolume(field);
        }
    }

    /// <summary>Starts it as soon as it is ready, then keeps it going; false when it has ended.</summary>
    public abstract bool Update();

    public abstract void Hold(bool hold);

    public abstract void Dispose();

    protected abstract void SetVolume(float volume);
}
