namespace Crownmere;

/// <remarks>Ways into the search of the map, for tasks and other screens.</remarks>
public sealed partial class UIWorldMap
{
    /// <summary>The task for whose sake the player has come here may want him to search first.</summary>
    void PointAtSearch()
    {
        if (TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM or TASK_SUB_TYPE.PUBLISH_MASS
            && xSubObject(Search) is { Active: true } button)
            ArrowManager.ShowArrowAtObj(button, ArrowDirection.BUTTOM);
    }
}
