namespace Crownmere;

/// <summary>The configuration tables by their names, as the rules need them that client and server both reckon by.</summary>
public interface ITables
{
    /// <summary>A table to read; an empty one when it doesn't exist.</summary>
    JsonTree this[string name] { get; }
}
