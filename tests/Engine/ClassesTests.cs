using System.Reflection;
using Crownmere.Server;

namespace Crownmere.Tests;

public class ClassesTests
{
    /// <summary>
    /// The same as by loading all classes, whether they are of the kind by themselves, through others or through a generic base.
    /// </summary>
    [Fact]
    public void Finds_all_classes_of_a_kind()
    {
        Compare<Component>(typeof(Component).Assembly, typeof(XUI).Assembly);
        Compare<BaseSkin>(typeof(XUI).Assembly);
        Compare<IRecipes>(typeof(Component).Assembly, typeof(XUI).Assembly);
        Compare<ISamples>(typeof(XUI).Assembly);
        Compare<ActionGroup>(typeof(ActionGroup).Assembly);

        static void Compare<T>(params Assembly[] assemblies)
        {
            foreach (var assembly in assemblies)
            {
                var all = assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(T)));
                Assert.Equal(all, Classes.Find<T>(assembly).Select(static found => found.Type.Value));
            }
        }
    }
}
