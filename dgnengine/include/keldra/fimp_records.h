// A fibre law of moment-curvature analysis: its type, its model and the parameters of that model.
#pragma once

#include "keldra/fimp_concrete_laws.h"
#include "keldra/fimp_steel_laws.h"
#include "platform/mfc.h"

namespace FimpType {
enum : int
{
    NotSet = -1,
    Concrete,
    Steel,
    Tendon
};  // steel: bars and structural steel
}  // namespace FimpType

// Models, named as their blocks in DGN_CALC_FIMP_PROP.
namespace FimpConcrete {
enum : int
{
    KentPark,
    Maekawa,
    Hoshikuma,
    Parabolic,
    Trilin,
    ChnCon,
    Mander,
    Ec2Nonlin,
    Ec2ParRec,
    Ec2Bilin,
    Bilin,
    Trilin60,
    FcuNonlin,
    FcuParRec,
    FcuBilin,
    HoshikumaHalf,
    ChnDamage,
    FcuParRecTab
};
}  // namespace FimpConcrete

// Tendons have Biline, StlTrilin and User; bars and structural steel all but User.
namespace FimpSteel {
enum : int
{
    Menego,
    Biline,
    GenBil,
    StlTrilin,
    PakShd,
    BiliSp,
    TrliSp,
    PerfPl,
    ElPlHard,
    User
};
}  // namespace FimpSteel

struct KELDRA_API DGN_CALC_FIMP_PROP
{
    DGN_CALC_FIMP_CON_KENTPARK KentPark;
    DGN_CALC_FIMP_CON_MAEKAWA Maekawa;
    DGN_CALC_FIMP_CON_HOSHIKUMA Hoshikuma;
    DGN_CALC_FIMP_CON_PARABOLIC Parabolic;
    DGN_CALC_FIMP_CON_TRILIN Trilin;
    DGN_CALC_FIMP_CON_CHNCON ChnCon;
    DGN_CALC_FIMP_CON_MANDER Mander;
    DGN_CALC_FIMP_CON_EC2NONLIN Ec2Nonlin;
    DGN_CALC_FIMP_CON_EC2PARREC Ec2ParRec;
    DGN_CALC_FIMP_CON_EC2BILIN Ec2Bilin;
    DGN_CALC_FIMP_CON_BILIN Bilin;
    DGN_CALC_FIMP_CON_TRILIN60 Trilin60;
    DGN_CALC_FIMP_CON_FCUNONLIN FcuNonlin;
    DGN_CALC_FIMP_CON_FCUPARREC FcuParRec;
    DGN_CALC_FIMP_CON_FCUBILIN FcuBilin;
    DGN_CALC_FIMP_CON_HOSHIKUMA HoshikumaHalf;
    DGN_CALC_FIMP_CON_CHNDAMAGE ChnDamage;
    DGN_CALC_FIMP_CON_FCUPARRECTAB FcuParRecTab;

    DGN_CALC_FIMP_STL_MENEGO Menego;
    DGN_CALC_FIMP_STL_BILINE Biline;
    DGN_CALC_FIMP_STL_GENBIL GenBil;
    DGN_CALC_FIMP_STL_TRILIN StlTrilin;
    DGN_CALC_FIMP_STL_PAKSHD PakShd;
    DGN_CALC_FIMP_STL_BILISP BiliSp;
    DGN_CALC_FIMP_STL_TRLISP TrliSp;
    DGN_CALC_FIMP_STL_PERFPL PerfPl;
    DGN_CALC_FIMP_STL_ELPLHARD ElPlHard;
    DGN_CALC_FIMP_STL_USER User;

    // Resets every block but User.
    DGN_CALC_FIMP_PROP& Initialize();
};

// A type or model without a law carries no stress.
struct KELDRA_API DGN_CALC_FIMP_D
{
    CString Name;
    int32_t Type = FimpType::NotSet;
    int32_t Model = 0;        // a FimpConcrete or a FimpSteel
    DGN_CALC_FIMP_PROP Prop;  // only the block of the model is read
    int32_t Reserved = 0;
    double UltStrain = 0.0;  // of Menego and Biline

    DGN_CALC_FIMP_D& Initialize();
};
