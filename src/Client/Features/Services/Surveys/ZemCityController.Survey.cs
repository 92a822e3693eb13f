namespace Crownmere;

/// <remarks>The city's people ask how their lord likes it here.</remarks>
public sealed partial class ZemCityController
{
    public void ShowSurvey()
    {
        if (GlobalManager.main_actor.GetOtherController().CheckCanSurvey)
            UIPrizeSurvery.Show();
    }
}
