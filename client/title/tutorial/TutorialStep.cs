namespace KITRA.Tutorial;

/// <summary>Steps of all tutorials; several share a number because each type reads them its own way.</summary>
public enum TutorialStep
{
    Start = 0,
    AdvPrologue = 1, EndIntroTutorial = 1, StartUp_Title = 1, PostReceive = 1,
    Home1 = 2, EndIntroTutorial_Home_FromQuest = 2, StartUp_Term = 2, Adv1_7 = 2,
    PushNotification = 3, StartUp_Movie = 3, BattleSkip = 3,
    Adv1_2 = 4, StartUp_Name = 4,
    HomeChat = 5, StartUp_FinishApi = 5,
    Chat = 6, InChat = 7, Adv1_3 = 8, Home2 = 9, Home3 = 10, Quest1 = 11, TeamEdit1 = 12, Battle = 13, Touch = 14,
    CardStory = 15, Adv_1_4 = 16, Quest2 = 17, TeamEdit2 = 18, End = 19,
}
