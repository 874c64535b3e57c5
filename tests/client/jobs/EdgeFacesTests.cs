namespace Tests.Client;

using System.Numerics;
using Engine;
using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneJOBS.UI;
using KITRA.SceneJOBS.UI.MemberList;
using Shouldly;
using Tests.Screens;
using Xunit;
using Edge = KITRA.SceneJOBS.UI.OutSideShop.OutSideShopInfoManager.CreatePoint;

public sealed class EdgeFacesTests
{
    /// <summary>The whole crew, at a shop each, seen from the other end of the street.</summary>
    [Theory]
    [InlineData(Edge.Left, 6)]
    [InlineData(Edge.Right, 1)]
    public void Faces_cover_no_tick_and_keep_their_places_while_the_nearest_comes_and_goes(Edge edge, int nearest)
    {
        const float faceWithTick = 70;
        using var stage = new Stage();
        int[] crew = [1, 2, 3, 4, 5, 6];
        JobDataManager.Set(
            new()
            {
                list =
                [
                    .. crew.Select(id => new Job.List
                    {
                        job_id = id,
                        character = [new() { character_id = id }],
                        is_end = 2,
                    }),
                ],
                columns =
                [
                    .. crew.Select(id => new Job.Columns
                    {
                        no = id,
                        character_id = id,
                        is_open = 1,
                    }),
                ],
            }
        );
        var faces = Templates.Make("Jobs/Street")!.Get<MapViewManager>()!.outSide;
        var panel = edge == Edge.Left ? faces.rootLeft : faces.rootRight;
        Dictionary<int, Vector2> Places()
        {
            FrameLoop.Run(2);
            return panel
                .rootCharacter.Children.Where(node => node.Active)
                .ToDictionary(node => node.Get<MemberIcon>()!.CharaID, node => node.AnchoredPosition);
        }

        foreach (var id in crew)
            faces.RegistInfo(id, edge);
        var places = Places();
        foreach (var (id, place) in places)
            places.ShouldNotContain(other => other.Key > id && Apart(place, other.Value) < faceWithTick);

        faces.UnRegistInfo(nearest);
        Places().ShouldBe(places.Where(place => place.Key != nearest), ignoreOrder: true);
        faces.RegistInfo(nearest, edge);
        Places().ShouldBe(places, ignoreOrder: true);
    }

    static float Apart(Vector2 one, Vector2 other) => Math.Max(Math.Abs(one.X - other.X), Math.Abs(one.Y - other.Y));
}
