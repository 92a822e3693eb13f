namespace Crownmere;

/// <summary>How long the object of a side of a battle stays.</summary>
public enum ACTOR_LIFE
{
    DELETE_ON_LOAD_SCENE,
    DONT_DELETE,
}
