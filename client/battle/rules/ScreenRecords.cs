// What the rules hand to the displays. Each record is nested in the display that shows it.
namespace KITRA.SceneBattle.Character
{
    public sealed partial class CharacterControl
    {
        /// <summary>The move of one dancer in one turn.</summary>
        public enum DanceType
        {
            Normal,
            Critical,
            Paralysis,
            Bad,
        }
    }
}

namespace KITRA.SceneBattle.UI
{
    public sealed partial class BattleCutInSkillUI
    {
        /// <summary>One active skill as its cut-in shows it. The record is reused for the next panel.</summary>
        public sealed class CutInData
        {
            public int level { get; set; }
            public int score { get; set; }
            public string skillname { get; set; } = "";
            public bool isPlayer { get; set; }
            public bool isCounter { get; set; }

            /// <summary>The passive skill that this use fired, or -1.</summary>
            public int passiveSkillId { get; set; } = -1;
            public int charaNo { get; set; }

            public void SetData(
                int level,
                int score,
                bool isPlayer,
                string skillname,
                bool isCounter,
                int passiveSkillId,
                int charaNo
            )
            {
                this.level = level;
                this.score = score;
                this.isPlayer = isPlayer;
                this.skillname = skillname;
                this.isCounter = isCounter;
                this.passiveSkillId = passiveSkillId;
                this.charaNo = charaNo;
            }
        }
    }

    public sealed partial class BattlePassiveSkillUI
    {
        /// <summary>One firing of a passive skill: its icon, its owner's card and its targets.</summary>
        public sealed class BuffSendData
        {
            /// <summary>A target: a slot of a side, or the whole side for -1.</summary>
            public readonly record struct SendPos(bool isPlayer, int charaPos)
            {
                public bool isTeam => charaPos == -1;
            }

            public int categoryNo;
            public int skillNo;

            /// <summary>Pairs a cancel with its buff icons; 0 for other effects.</summary>
            public int iconNo;
            public bool isSendPlayer;

            /// <summary>The owner is a character card, not a memory card.</summary>
            public bool isChara;
            public string card_code = "";
            public int image_no;

            /// <summary>The owner, if it is a memory card.</summary>
            public CardDataManager.MemoryCardData? memory;

            /// <summary>The owner's attribute when it has no card picture, else -1.</summary>
            public int enemyDefault = -1;

            /// <summary>The anchor from which the effect flies.</summary>
            public int sendNo;
            public readonly List<SendPos> sendPos = [];

            public bool isResist => PassiveIcon.IsCancel(categoryNo);

            public void SetNo(int category, int no, int IconNo)
            {
                categoryNo = category;
                skillNo = no;
                iconNo = IconNo;
            }

            public void SetPos(bool isPlayer, int charaNo) => sendPos.Add(new(isPlayer, charaNo));

            public void SetCard(bool isPlayer, bool isCharaCard, int charaPos)
            {
                isSendPlayer = isPlayer;
                isChara = isCharaCard;
                var team = CharacterDataStorage.instance(isPlayer).teamData;
                if (isCharaCard && team.sortedChara[charaPos] is { master_charaCard: { } chara } charaCard)
                    SetPicture(
                        isPlayer ? chara.card_code : chara.skill_card_code,
                        charaCard.charaCard.image_no,
                        charaCard.GoodSin()
                    );
                else if (!isCharaCard && team.memory?[charaPos] is { master_memoryCard: { } master } memoryCard)
                {
                    memory = memoryCard;
                    SetPicture(
                        isPlayer ? master.card_code : master.skill_card_code,
                        memoryCard.memoryCard.image_no,
                        memoryCard.GoodSin()
                    );
                }
            }

            void SetPicture(string code, int imageNo, int attribute)
            {
                card_code = code;
                image_no = imageNo;
                enemyDefault = string.IsNullOrEmpty(code) ? attribute : -1;
            }
        }
    }
}
