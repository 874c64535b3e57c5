namespace KITRA.Debug;

/// <summary>People who stand, greet and speak, and students who dance, in turn.</summary>
public sealed class GalleryPeople : UIBase
{
    public List<LayeredCharacter?> people = [];
    public List<string> names = [],
        gestures = [];
    public List<DancingFigure?> dancers = [];
    public List<string> dancerNames = [];

    protected override void OnEnable() => StartRoutine(Play());

    IEnumerator Play()
    {
        for (var i = 0; i < people.Count; i++)
        {
            var load = CharacterData.LoadInBackground(names[i]);
            yield return load;
            people[i]?.Load(load.Result);
        }
        for (var i = 0; i < dancers.Count; i++)
        {
            if (DancerModel.Load(dancerNames[i]) is not { } model)
                continue;
            dancers[i]?.Load(model);
            dancers[i]?.Dancer?.Dance([.. model.PoseNames.Where(pose => pose.StartsWith("dance"))]);
        }
        for (var turn = 0; ; turn++)
        {
            yield return Wait.Seconds(2.2f);
            if (people.Count > 0 && gestures.Count > 0)
                people[turn % people.Count]?.SetMain(2, gestures[turn % gestures.Count]);
        }
    }
}
